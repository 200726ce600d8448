namespace Quillon;

/// <summary>A component that runs in a category of time while it is enabled, as soon as there is a time manager.</summary>
public abstract class TimeScaledComponent : Component, ITimeScaled
{
    private TimeCategoryObject m_timeCategoryObject = null!;
    private UpdateOn m_updateOn = UpdateOn.FixedStepUpdate;

    /// <summary>Somebody else enables it again later: the first time does not count.</summary>
    private readonly bool m_enabledByActivator = false;
    private bool m_ignoreEnable;

    public bool IsPaused { get; set; }

    /// <summary>May change while the component runs.</summary>
    public TimeCategoryObject TimeCategoryObject
    {
        get => m_timeCategoryObject;
        set => Move(() => m_timeCategoryObject = value);
    }

    public UpdateOn UpdateOn
    {
        get => m_updateOn;
        set => Move(() => m_updateOn = value);
    }

    [AliveOrNull]
    protected static TimeManager? Manager => ProcessManager.GetSystemSafe<TimeManager>();

    public void OnUpdate(float deltaTime) => InternalUpdate(deltaTime);

    public void OnFixedStepUpdate(float deltaTime) => InternalUpdate(deltaTime);

    public void OnLateFrameUpdate(float deltaTime) => InternalUpdate(deltaTime);

    public virtual void OnPause()
    {
    }

    public virtual void OnResume()
    {
    }

    /// <summary>The component's work, with what has passed of its category.</summary>
    protected abstract void InternalUpdate(float deltaTime);

    protected float GetTimescale() => Manager!.GetTimescale(m_timeCategoryObject);

    protected float GetDeltaTime() => m_updateOn == UpdateOn.FixedStepUpdate ? Manager!.GetFixedDeltaTime(m_timeCategoryObject) : Manager!.GetDeltaTime(m_timeCategoryObject);

    protected float GetTotalTime() => m_updateOn == UpdateOn.FixedStepUpdate ? Manager!.GetTotalFixedTime(m_timeCategoryObject) : Manager!.GetTotalTime(m_timeCategoryObject);

    protected override void Awake() => m_ignoreEnable = m_enabledByActivator;

    protected override void OnEnable()
    {
        if (m_ignoreEnable)
        {
            m_ignoreEnable = false;
            return;
        }
        ProcessManager.GetSystemRef<TimeManager>().InvokeOnValid(Join);
    }

    protected override void OnDisable() => Manager?.Unsubscribe(this, m_timeCategoryObject, m_updateOn);

    private void Join(TimeManager? manager)
    {
        if (IsAlive(this) && IsActiveAndEnabled)
        {
            manager.OrNull()?.Subscribe(this, m_timeCategoryObject, m_updateOn);
        }
    }

    private void Move(Action change)
    {
        Manager?.Unsubscribe(this, m_timeCategoryObject, m_updateOn);
        change();
        Join(Manager);
    }
}
