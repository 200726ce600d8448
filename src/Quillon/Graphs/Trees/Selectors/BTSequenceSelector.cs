namespace Quillon.Graphs;

/// <summary>One child after the other. It waits for one that cannot be active yet, and goes on when one that was no longer can.</summary>
public sealed class BTSequenceSelector : BTSelectorBase
{
    private const int None = -1;

    private readonly JSONCtorArgs m_args;
    private readonly DynamicStorageKey<int> m_selectedIndexKey;
    private readonly DynamicStorageKey<int> m_activatedIndexKey;

    public BTSequenceSelector(DynamicIdentifier btId, DynamicIdentifier id, JSONCtorArgs args) : base(btId, id) =>
        (m_args, m_selectedIndexKey, m_activatedIndexKey) = (args, GetStorageKey(nameof(m_selectedIndexKey)), GetStorageKey(nameof(m_activatedIndexKey)));

    public static BTSequenceSelector ConstructInstance(BehaviourTree bt, DynamicIdentifier id, string jsonCtorArgs) => new(bt.Id, id, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    public override IBTNode? GetActiveChild(IGraphUser user, IReadOnlyList<IBTNode> childNodes)
    {
        IDynamicStorage storage = user.Storage;
        int selected = storage.GetValue(m_selectedIndexKey);
        if (selected == storage.GetValue(m_activatedIndexKey, None))
        {
            if (childNodes[selected].CanBeActive(user) is { } running)
            {
                return running;
            }
            if (++selected == childNodes.Count)
            {
                if (!m_args.Loop)
                {
                    return null;
                }
                selected = 0;
                storage.SetValue(m_activatedIndexKey, None);
            }
            storage.SetValue(m_selectedIndexKey, selected);
        }
        if (childNodes.ElementAtOrDefault(selected)?.CanBeActive(user) is not { } next)
        {
            return null;
        }
        storage.SetValue(m_activatedIndexKey, selected);
        return next;
    }

    public override void OnLeave(IGraphUser user, BTNodeChangeAction? action)
    {
        if (m_args.ResetOnLeave)
        {
            user.Storage.RemoveValue(m_selectedIndexKey);
            user.Storage.RemoveValue(m_activatedIndexKey);
        }
    }

    public sealed class JSONCtorArgs
    {
        public bool Loop;
        public bool ResetOnLeave = true;
    }
}
