namespace Quillon.Graphs;

/// <summary>Is active for some seconds each time.</summary>
public sealed class BTNodeTimer : BTNode
{
    private readonly float m_secondsToRun;
    private readonly DynamicStorageKey<float> m_timerKey;

    public BTNodeTimer(DynamicIdentifier btId, DynamicIdentifier id, float secondsToRun, IBTNode? parent = null, IBTSelector? selector = null) : base(btId, id, parent, selector) =>
        (m_secondsToRun, m_timerKey) = (secondsToRun, GetStorageKey(nameof(m_timerKey)));

    public static new BTNodeTimer ConstructInstance(BehaviourTree bt, DynamicIdentifier id, IBTNode? parent, IBTSelector? selector, string jsonCtorArgs) =>
        new(bt.Id, id, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs).SecondsToRun, parent, selector);

    protected override bool DoCanBeActive(IGraphUser user) => !user.Storage.TryGetValue(m_timerKey, out float left) || left > 0;

    protected override void DoOnEnter(IGraphUser user, BTNodeChangeAction? action) => user.Storage.SetValue(m_timerKey, m_secondsToRun);

    protected override void DoOnUpdate(IGraphUser user, GraphUpdateContext context) => user.Storage.AdjustValue(m_timerKey, -context.DeltaTime);

    protected override void DoOnLeave(IGraphUser user, BTNodeChangeAction? action) => user.Storage.RemoveValue(m_timerKey);

    public sealed class JSONCtorArgs
    {
        public float SecondsToRun;
    }
}
