namespace Quillon.Graphs;

/// <summary>What users remember of trees.</summary>
public static class BTStorageUtils
{
    public static GraphHistory<BTNodeChangeAction> History { get; } = new("nodeHistory");

    public static IBTNode? GetActiveNode(BehaviourTree bt, IDynamicStorage storage) => storage.GetValue(bt.ActiveNodeKey);

    public static void SetActiveNode(BehaviourTree bt, IDynamicStorage storage, IBTNode? activeNode, BTNodeChangeAction action)
    {
        storage.SetValue(bt.ActiveNodeKey, activeNode);
        History.Add(bt, storage, action);
    }

    public static void RemoveActiveNode(BehaviourTree bt, IDynamicStorage storage, BTNodeChangeAction action)
    {
        storage.RemoveValue(bt.ActiveNodeKey);
        using var removal = BTNodeChangeAction.Create(BTActionReason.RemoveActiveNode, parentAction: action);
        History.Add(bt, storage, removal);
    }
}
