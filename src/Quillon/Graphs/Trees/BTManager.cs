using System.Diagnostics.CodeAnalysis;

namespace Quillon.Graphs;

/// <summary>Knows the behaviour trees by their names.</summary>
public sealed class BTManager : GraphManager<BehaviourTree>
{
    protected override string Kind => "BT";

    /// <summary>The manager of a name, made when it is first asked for.</summary>
    public static BTManager Get(string? managerName = null) => ProcessManager.GetSystemOrCreate<BTManager>(managerName);

    public void AddBT(BehaviourTree bt, bool isOverwriteOk) => Add(bt, isOverwriteOk);

    public bool TryAcquireBT(DynamicIdentifier id, [NotNullWhen(true)] out BehaviourTree? bt) => TryAcquire(id, out bt);

    public bool ReleaseBT(DynamicIdentifier id) => Release(id);

    public bool ReleaseBT(BehaviourTree bt) => Release(bt.Id);

    /// <summary>Lets each tree of a file go once.</summary>
    public void ReleaseBTs(IReadOnlyDictionary<string, BehaviourTree> bts)
    {
        foreach (BehaviourTree bt in bts.Values)
        {
            ReleaseBT(bt);
        }
    }

    public bool BTExists(DynamicIdentifier id) => TryGet(id, out _);

    public bool TryGetBT(DynamicIdentifier id, [NotNullWhen(true)] out BehaviourTree? bt) => TryGet(id, out bt);

    public void ClearAllBTs() => Clear();
}
