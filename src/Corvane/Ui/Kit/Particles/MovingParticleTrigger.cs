namespace Corvane.Ui.Kit;

/// <summary>Lets rewards fly when the scene says so.</summary>
public sealed class MovingParticleTrigger : Component
{
    private readonly MovingParticleManager.ParticleType m_particleType;
    private readonly Transform? m_source;
    private readonly Transform? m_target;
    private readonly float m_duration = -1;

    public void SpawnParticles() => MovingParticleManager.Instance.OrNull()?.Spawn(m_particleType, m_source.OrNull() ?? Transform, m_target, m_duration);
}
