namespace Corvane.Race.Presentation;

/// <summary>Streaks from the picture's rim while a boost pushes.</summary>
public sealed class CameraSpeedLines : Component
{
    private readonly AnimationCurve m_speedMaxParticlesGraph = AnimationCurve.Linear(0, 20, 1, 90);
    private ParticleSystem? m_particleSystem;

    protected override void Awake() => m_particleSystem = GetComponent<ParticleSystem>();

    protected override void Update()
    {
        if (m_particleSystem is not { } particles)
        {
            return;
        }
        float strength = CameraStateMachine.Instance.OrNull()?.IsBehindCharacter == true ? CameraController.Instance.OrNull()?.GetBoostEffectStrength() ?? 0 : 0;
        particles.Rate = m_speedMaxParticlesGraph.Evaluate(strength);
        if (strength > 0.05f && !particles.IsPlaying)
        {
            particles.Play();
        }
        else if (strength <= 0.05f && particles.IsPlaying)
        {
            particles.Stop();
        }
    }
}
