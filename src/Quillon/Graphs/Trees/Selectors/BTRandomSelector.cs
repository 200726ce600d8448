namespace Quillon.Graphs;

/// <summary>Draws a child, and stays with it as long as it can be active.</summary>
public sealed class BTRandomSelector : BTSelectorBase
{
    private readonly DynamicStorageKey<int> m_randomIndexKey;

    public BTRandomSelector(DynamicIdentifier btId, DynamicIdentifier id) : base(btId, id) => m_randomIndexKey = GetStorageKey(nameof(m_randomIndexKey));

    public static BTRandomSelector ConstructInstance(BehaviourTree bt, DynamicIdentifier id, string jsonCtorArgs) => new(bt.Id, id);

    public override IBTNode? GetActiveChild(IGraphUser user, IReadOnlyList<IBTNode> childNodes)
    {
        if (user.Storage.TryGetValue(m_randomIndexKey, out int index) && childNodes[index].CanBeActive(user) is { } same)
        {
            return same;
        }
        index = Rng.Shared.Range(0, childNodes.Count);
        if (childNodes[index].CanBeActive(user) is not { } drawn)
        {
            return null;
        }
        user.Storage.SetValue(m_randomIndexKey, index);
        return drawn;
    }

    public override void OnLeave(IGraphUser user, BTNodeChangeAction? action) => user.Storage.RemoveValue(m_randomIndexKey);
}
