namespace Quillon;

/// <summary>Lets a piece of a scene exist only where the device bears it.</summary>
public sealed class PerformanceDependency : Component
{
    private readonly PerformanceAttribute? m_requiredPerformanceAttribute = null;
    private readonly Comparison m_comparison = Comparison.GreaterThanOrEqual;
    private readonly Behaviour m_onDependencyNotMet = Behaviour.Hide;
    private readonly EngineEvent m_triggeredEvent = new();
    private readonly SystemRef<ScalablePerformance> m_scalablePerformanceRef = ProcessManager.GetSystemRef<ScalablePerformance>();

    /// <summary>Comes with the answer each time it is asked, if that is what happens.</summary>
    public event Action<bool>? ValidateDependencyCallback;

    public enum Comparison { GreaterThanOrEqual, LessThan, Exactly }

    public enum Behaviour { TriggerEvent, Hide, Destroy, Callback }

    /// <summary>Asks again.</summary>
    public void ScalablePerformanceRefresh() => Evaluate(m_scalablePerformanceRef.GetSafe().OrNull()?.ActiveProfile);

    protected override void Awake()
    {
        m_scalablePerformanceRef.OnSystemStartup += Attach;
        Attach(m_scalablePerformanceRef.GetSafe());
    }

    protected override void OnDestroy()
    {
        m_scalablePerformanceRef.OnSystemStartup -= Attach;
        if (m_scalablePerformanceRef.GetSafe() is { } system)
        {
            system.OnProfileUpdated -= Evaluate;
        }
    }

    private void Attach(ScalablePerformance? system)
    {
        if (system != null)
        {
            system.OnProfileUpdated += Evaluate;
            Evaluate(system.ActiveProfile);
        }
    }

    private void Evaluate(PerformanceProfile? profile)
    {
        if (profile == null || m_requiredPerformanceAttribute?.Feature == null)
        {
            return;
        }
        bool met = m_comparison switch
        {
            Comparison.Exactly => profile.IsExactlySupported(m_requiredPerformanceAttribute),
            Comparison.LessThan => !profile.IsSupported(m_requiredPerformanceAttribute),
            _ => profile.IsSupported(m_requiredPerformanceAttribute),
        };
        switch (m_onDependencyNotMet)
        {
            case Behaviour.Hide:
                SceneObject.SetActive(met);
                break;
            case Behaviour.Callback:
                ValidateDependencyCallback?.Invoke(met);
                break;
            case Behaviour.TriggerEvent when !met:
                m_triggeredEvent.Invoke();
                break;
            case Behaviour.Destroy when !met:
                Destroy(SceneObject);
                break;
        }
    }
}
