namespace Corvane.Race.Presentation;

/// <summary>Gives things on the road their short effects. When a race begins, there are as many of each kind as the road has things that use it, up to a number.</summary>
public sealed class FXManager : ComponentSingleton<FXManager>
{
    private readonly bool m_autoDetectSizes = true;
    private readonly int m_maxAutoStartSize = 1;
    private readonly FXDefinition[] m_effectDefinitions = [];
    private readonly Dictionary<FXType, int> m_fxList = [];
    private FXPool m_fxPool = null!;

    public void RegisterFXUser(FXType type) => m_fxList[type] = m_fxList.GetValueOrDefault(type) + 1;

    public void UnregisterFXUser(FXType type) => m_fxList[type] = Math.Max(m_fxList.GetValueOrDefault(type) - 1, 0);

    public void Initialise()
    {
        foreach (FXDefinition definition in m_autoDetectSizes ? m_effectDefinitions : [])
        {
            definition.m_startSize = Math.Min(m_maxAutoStartSize, m_fxList.GetValueOrDefault(definition.m_type));
        }
        m_fxPool.Initialise(m_effectDefinitions);
    }

    public void Clear() => m_fxPool.Clear();

    /// <summary>An effect to place and play, or null when there is none of this kind.</summary>
    public FXGroup? Acquire(FXType type) => m_fxPool.Acquire(type);

    public static bool Release(FXGroup? group) => SceneObjectPool<FXGroup>.Despawn(group);

    protected override void Awake()
    {
        base.Awake();
        m_fxPool = new FXPool(Transform);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterStarting, this);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterRaceRewards, this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        Clear();
        base.OnDestroy();
    }

    private void Event_OnEnterStarting() => Initialise();

    private void Event_OnEnterRaceRewards() => Clear();
}
