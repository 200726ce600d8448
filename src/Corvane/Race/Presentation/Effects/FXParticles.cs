namespace Corvane.Race.Presentation;

/// <summary>Throws out particles.</summary>
public sealed class FXParticles : FXCore
{
    private readonly ParticleSystem? m_particleSystem;

    public override bool OnStart(float time, IFXCoreParams? parameters)
    {
        bool started = base.OnStart(time, parameters);
        if (started)
        {
            m_particleSystem.OrNull()?.Play();
        }
        return started;
    }

    public override bool OnStop(float time)
    {
        bool stopped = base.OnStop(time);
        if (stopped)
        {
            m_particleSystem.OrNull()?.Stop();
        }
        return stopped;
    }
}
