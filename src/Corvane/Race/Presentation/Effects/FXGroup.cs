namespace Corvane.Race.Presentation;

/// <summary>An effect of parts that begin together. When the last one has ended, the effect goes back to its pool.</summary>
public sealed class FXGroup : Component, IPoolable<FXGroup>, IPoolableLink<FXGroup>
{
    private readonly UpdateType m_updateType;
    private readonly float m_updateIntervalSeconds = 0.1f;
    private readonly FXCore[] m_effects = [];
    private readonly FXGroup[] m_subgroups = [];
    private Action? m_onStopCallback;
    private Action m_onPartEnded = null!;
    private double m_nextUpdate;
    private int m_activeEffects;
    private bool m_releaseOnStop;
    private IPool<FXGroup>? m_linkedPool;

    public enum UpdateType { Update, Fixed, Late, Timed }

    public FXCore.State ActiveState { get; private set; }

    private static float Now => (float)Time.Now;

    public bool Play(params ReadOnlySpan<IFXCoreParams> parameters) => Play(revertFirst: false, releaseOnStop: true, parameters);

    /// <summary>Begins the effect; false while it plays, or when it has not been made ready again.</summary>
    public bool Play(bool revertFirst, bool releaseOnStop, ReadOnlySpan<IFXCoreParams> parameters)
    {
        if (revertFirst)
        {
            Revert(stopFirst: false);
        }
        else if (ActiveState != FXCore.State.Ready)
        {
            return false;
        }
        m_releaseOnStop = releaseOnStop;
        foreach (FXCore effect in m_effects)
        {
            if (effect.OnStart(Now, effect.ParamsType is { } type ? FindOfType(type, parameters) : null))
            {
                m_activeEffects++;
                effect.CallOnStop(m_onPartEnded);
            }
        }
        foreach (FXGroup group in m_subgroups)
        {
            if (group.Play(parameters))
            {
                m_activeEffects++;
                group.CallOnStop(m_onPartEnded);
            }
        }
        ActiveState = FXCore.State.Active;
        UpdateParts();
        return true;
    }

    public bool Stop()
    {
        if (ActiveState != FXCore.State.Active)
        {
            return false;
        }
        Array.ForEach(m_effects, static effect => effect.OnStop(Now));
        Array.ForEach(m_subgroups, static group => group.Stop());
        End();
        return true;
    }

    /// <summary>Makes the effect ready to play again.</summary>
    public bool Revert(bool stopFirst = false)
    {
        if (ActiveState == FXCore.State.Ready)
        {
            return false;
        }
        if (stopFirst)
        {
            End();
        }
        m_onStopCallback = null;
        foreach (FXCore effect in m_effects)
        {
            effect.OnReset(stopFirst);
        }
        foreach (FXGroup group in m_subgroups)
        {
            group.Revert(stopFirst);
        }
        (m_activeEffects, ActiveState) = (0, FXCore.State.Ready);
        return true;
    }

    public void CallOnStop(Action? action) => m_onStopCallback = action;

    public bool LinkToPool(IPool<FXGroup> pool)
    {
        m_linkedPool = pool;
        return true;
    }

    public bool ReleaseToPool() => m_linkedPool?.DespawnInstance(this) == true;

    public void ClearInstance()
    {
        Revert();
        m_onStopCallback = null;
    }

    protected override void Awake() => m_onPartEnded = OnPartEnded;

    protected override void FixedUpdate() => UpdateParts(UpdateType.Fixed);

    protected override void Update()
    {
        UpdateParts(UpdateType.Update);
        if (Time.Now >= m_nextUpdate)
        {
            UpdateParts(UpdateType.Timed);
        }
    }

    protected override void LateUpdate() => UpdateParts(UpdateType.Late);

    private static IFXCoreParams? FindOfType(Type type, ReadOnlySpan<IFXCoreParams> parameters)
    {
        foreach (IFXCoreParams parameter in parameters)
        {
            if (parameter.GetType() == type)
            {
                return parameter;
            }
        }
        return null;
    }

    private void OnPartEnded()
    {
        if (--m_activeEffects <= 0)
        {
            End();
        }
    }

    private void End()
    {
        if (ActiveState != FXCore.State.Active)
        {
            return;
        }
        ActiveState = FXCore.State.Ended;
        m_activeEffects = 0;
        m_onStopCallback?.Invoke();
        if (m_releaseOnStop)
        {
            ReleaseToPool();
        }
    }

    private void UpdateParts(UpdateType moment)
    {
        if (moment == m_updateType && ActiveState == FXCore.State.Active)
        {
            UpdateParts();
        }
    }

    private void UpdateParts()
    {
        m_nextUpdate = Time.Now + m_updateIntervalSeconds;
        foreach (FXCore effect in m_effects)
        {
            effect.OnUpdate(Now);
        }
    }
}
