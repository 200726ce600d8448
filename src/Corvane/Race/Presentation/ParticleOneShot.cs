namespace Corvane.Race.Presentation;

/// <summary>Plays a copy of an effect once, where it is; the copy goes when it has ended.</summary>
public sealed class ParticleOneShot : Component
{
    private readonly bool m_triggerOnCreate = true;
    private readonly SceneObject? m_particleSystemTemplate;

    public void TriggerEffect()
    {
        if (m_particleSystemTemplate == null)
        {
            return;
        }
        SceneObject made = Instantiate(m_particleSystemTemplate, Transform);
        made.Transform.SetPositionAndRotation(Transform.Position, Quaternion.Identity);
        made.SetActive(true);
        if (made.GetComponent<ParticleSystem>() is { } effect)
        {
            effect.Play();
            ParticleManager.Instance.OrNull()?.StopAndDestroyParticle(effect);
        }
    }

    protected override void Awake()
    {
        if (m_triggerOnCreate)
        {
            TriggerEffect();
        }
    }
}
