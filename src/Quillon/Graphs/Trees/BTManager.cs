namespace Quillon.Graphs;

/// <summary>Knows the behaviour trees by their names.</summary>
public sealed class BTManager : GraphManager<BehaviourTree>
{
    protected override string Kind => "BT";

    /// <summary>The manager of a name, made when it is first asked for.</summary>
    public static BTManager Get(string? managerName = null) => ProcessManager.GetSystemOrCreate<BTManager>(managerName);
}
