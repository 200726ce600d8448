/*
 * Checks one required feature quality against the profile in force and acts on the answer. Awake
 * listens for the start and end of the ScalablePerformance system and attaches to one that is
 * already there; attaching subscribes to profile changes and evaluates at once. Later profile
 * changes and ScalablePerformanceRefresh go through the same Evaluate. OnDestroy undoes both
 * layers of subscription, the one to the system reference and the one to the system itself.
 */
namespace Quillon;

/// <summary>Lets a piece of a scene exist only where the device bears it.</summary>
public sealed class PerformanceDependency : Component
{
    private PerformanceAttribute? m_requiredPerformanceAttribute;
    private Comparison m_comparison = Comparison.GreaterThanOrEqual;
    private Behaviour m_onDependencyNotMet = Behaviour.Hide;
    private readonly EngineEvent m_triggeredEvent = new();
    private readonly SystemRef<ScalablePerformance> m_scalablePerformanceRef = ProcessManager.GetSystemRef<ScalablePerformance>();

    /// <summary>Comes with the answer each time it is asked, if that is what happens.</summary>
    public event Action<bool>? ValidateDependencyCallback;

    public enum Comparison { GreaterThanOrEqual, LessThan, Exactly }

    public enum Behaviour { TriggerEvent, Hide, Destroy, Callback }

    /// <summary>Asks again.</summary>
    public void ScalablePerformanceRefresh() => Evaluate(m_scalablePerformanceRef.GetSafe().OrNull()?.ActiveProfile);

    /// <summary>Takes over what another one requires, and what happens without it.</summary>
    public void Copy(PerformanceDependency otherDependency) => (m_requiredPerformanceAttribute, m_comparison, m_onDependencyNotMet) =
        (otherDependency.m_requiredPerformanceAttribute, otherDependency.m_comparison, otherDependency.m_onDependencyNotMet);

    protected override void Awake()
    {
        m_scalablePerformanceRef.OnSystemStartup += Attach;
        m_scalablePerformanceRef.OnSystemShutdown += Detach;
        Attach(m_scalablePerformanceRef.GetSafe());
    }

    protected override void OnDestroy()
    {
        m_scalablePerformanceRef.OnSystemStartup -= Attach;
        m_scalablePerformanceRef.OnSystemShutdown -= Detach;
        Detach(m_scalablePerformanceRef.GetSafe());
    }

    private void Attach(ScalablePerformance? system)
    {
        if (system != null)
        {
            system.OnProfileUpdated += Evaluate;
            Evaluate(system.ActiveProfile);
        }
    }

    private void Detach(ScalablePerformance? system)
    {
        if (system != null)
        {
            system.OnProfileUpdated -= Evaluate;
        }
    }

    private void Evaluate(PerformanceProfile? profile)
    {
        // Without a profile or a required feature there is no answer: the object stays as it is,
        // and neither event nor callback comes.
        if (profile == null || m_requiredPerformanceAttribute?.Feature == null)
        {
            return;
        }
        // A feature that the profile leaves out counts as Medium (0). With High (100) required, 0
        // >= 100 is false, so LessThan is met and the other two are not.
        bool met = m_comparison switch
        {
            Comparison.Exactly => profile.IsExactlySupported(m_requiredPerformanceAttribute),
            Comparison.LessThan => !profile.IsSupported(m_requiredPerformanceAttribute),
            _ => profile.IsSupported(m_requiredPerformanceAttribute),
        };
        switch (m_onDependencyNotMet)
        {
            // Hide acts on both answers, so a better profile can show the object again. The
            // subscription lasts until OnDestroy, not just while the object is active.
            case Behaviour.Hide:
                SceneObject.SetActive(met);
                break;
            case Behaviour.Callback:
                ValidateDependencyCallback?.Invoke(met);
                break;
            // Comes at every evaluation that fails, even when the one before failed too.
            case Behaviour.TriggerEvent when !met:
                m_triggeredEvent.Invoke();
                break;
            case Behaviour.Destroy when !met:
                Destroy(SceneObject);
                break;
        }
    }
}
