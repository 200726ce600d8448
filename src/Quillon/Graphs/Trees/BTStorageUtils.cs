namespace Quillon.Graphs;

/// <summary>What users remember of trees.</summary>
public static class BTStorageUtils
{
    private static readonly GraphHistory<BTNodeChangeAction> s_history = new("nodeHistory");

    /// <summary>Lets a user remember so many steps from now on, until its storage is cleared.</summary>
    public static IDynamicStorage InitBTHistory(IDynamicStorage storage, int maxCount) => s_history.Init(storage, maxCount);

    public static int NodeHistoryMaxCount(IDynamicStorage storage) => s_history.MaxCount(storage);

    /// <summary>The steps through a tree, the oldest first; null for somebody who remembers none.</summary>
    public static IReadOnlyCollection<BTNodeChangeAction>? GetNodeHistory(BehaviourTree bt, IDynamicStorage storage) => s_history.Get(bt, storage);

    public static void AddNodeToHistory(BehaviourTree bt, IDynamicStorage storage, BTNodeChangeAction action) => s_history.Add(bt, storage, action);

    public static void ClearNodeHistory(IDynamicStorage storage) => s_history.Clear(storage);

    public static IBTNode? GetActiveNode(BehaviourTree bt, IDynamicStorage storage) => storage.GetValue(bt.ActiveNodeKey);

    public static void SetActiveNode(BehaviourTree bt, IDynamicStorage storage, IBTNode? activeNode, BTNodeChangeAction action)
    {
        storage.SetValue(bt.ActiveNodeKey, activeNode);
        AddNodeToHistory(bt, storage, action);
    }

    public static void RemoveActiveNode(BehaviourTree bt, IDynamicStorage storage, BTNodeChangeAction action)
    {
        storage.RemoveValue(bt.ActiveNodeKey);
        using var removal = BTNodeChangeAction.Create(BTActionReason.RemoveActiveNode, parentAction: action);
        AddNodeToHistory(bt, storage, removal);
    }
}
