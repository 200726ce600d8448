using Corvane.Platform;

namespace Corvane.Race.Presentation;

/// <summary>Starts the effects of a race and puts them away when they have ended. There are never more at once than the device can show.</summary>
public sealed class ParticleManager : ComponentSingleton<ParticleManager>
{
    private readonly List<ParticleSystem> m_activeEffects = [];
    private readonly List<ParticleSystem> m_particlesToDestroy = [];

    /// <summary>Starts an effect; false when it already plays, or when there are too many and it is not more important than they.</summary>
    /// <param name="system">The effect.</param>
    /// <param name="priorityEffect">Whether it is shown in any case.</param>
    /// <param name="velocity">How fast it moves as it begins.</param>
    public bool PlayAndTrackParticle(ParticleSystem? system, bool priorityEffect, Vector3 velocity = default)
    {
        if (system == null || system.IsPlaying || (m_activeEffects.Count >= SupportedFeatures.GetPFXPoolSize() && !priorityEffect))
        {
            return false;
        }
        system.SceneObject.SetActive(true);
        system.EmissionEnabled = true;
        system.Play(velocity);
        if (!m_activeEffects.Contains(system))
        {
            m_activeEffects.Add(system);
        }
        return true;
    }

    public void SetEmissionEnabled(ParticleSystem system, bool enabled) => system.EmissionEnabled = enabled;

    /// <summary>Ends an effect and puts it away, with what it has thrown out.</summary>
    public void StopAndDeactivateParticle(ParticleSystem? effect)
    {
        if (effect != null)
        {
            effect.Stop();
            effect.SceneObject.SetActive(false);
            m_activeEffects.Remove(effect);
        }
    }

    /// <summary>Lets an effect play to its end and then destroys it; one that would never end goes at once.</summary>
    public void StopAndDestroyParticle(ParticleSystem? systemToDestroy)
    {
        if (systemToDestroy != null)
        {
            m_activeEffects.Remove(systemToDestroy);
            m_particlesToDestroy.Add(systemToDestroy);
        }
    }

    protected override void Awake()
    {
        base.Awake();
        ParticleSystem.MakeRoom(SupportedFeatures.GetPFXPoolSize());
    }

    protected override void Update()
    {
        for (int i = m_activeEffects.Count - 1; i >= 0; i--)
        {
            if (m_activeEffects[i] == null)
            {
                m_activeEffects.RemoveAt(i);
            }
            else if (!m_activeEffects[i].IsSeen)
            {
                StopAndDeactivateParticle(m_activeEffects[i]);
            }
        }
        for (int i = m_particlesToDestroy.Count - 1; i >= 0; i--)
        {
            ParticleSystem system = m_particlesToDestroy[i];
            if (system == null || !system.IsSeen || system.Looping)
            {
                Destroy(system.OrNull()?.SceneObject);
                m_particlesToDestroy.RemoveAt(i);
            }
        }
    }
}
