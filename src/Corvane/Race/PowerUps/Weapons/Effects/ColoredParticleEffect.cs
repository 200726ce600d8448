namespace Corvane.Race.PowerUps;

/// <summary>Colours particles that are thrown out from now on.</summary>
public sealed class ColoredParticleEffect : ColoredEffect
{
    private readonly ParticleSystem[] m_pfx = [];

    public override void Disperse(bool hasTarget, float progress)
    {
        foreach (ParticleSystem particles in m_pfx)
        {
            particles.StartColour = GetEffectColor(hasTarget, progress);
        }
    }
}
