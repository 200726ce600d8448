namespace Corvane.Ui.Kit;

/// <summary>Marks where rewards of a kind fly to while it is shown, such as the counter of coins.</summary>
public sealed class MovingParticleEffectDestination : Component
{
    private readonly MovingParticleManager.ParticleType m_particleType;

    protected override void OnEnable() => MovingParticleManager.Instance.OrNull()?.SetParticleDestination(m_particleType, Transform);

    protected override void OnDisable() => MovingParticleManager.Instance.OrNull()?.RemoveParticleDestination(m_particleType, Transform);
}
