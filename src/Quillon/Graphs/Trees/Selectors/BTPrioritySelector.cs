namespace Quillon.Graphs;

/// <summary>The first child that can be active is; it takes over from those behind it at once.</summary>
public sealed class BTPrioritySelector(DynamicIdentifier btId, DynamicIdentifier id) : BTSelectorBase(btId, id)
{
    public static BTPrioritySelector ConstructInstance(BehaviourTree bt, DynamicIdentifier id, string jsonCtorArgs) => new(bt.Id, id);

    public override IBTNode? GetActiveChild(IGraphUser user, IReadOnlyList<IBTNode> childNodes)
    {
        for (int i = 0; i < childNodes.Count; i++)
        {
            if (childNodes[i].CanBeActive(user) is { } leaf)
            {
                return leaf;
            }
        }
        return null;
    }
}
