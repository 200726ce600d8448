namespace Quillon.Graphs;

/// <summary>Knows the state machines by their names.</summary>
public sealed class FSMManager : GraphManager<FiniteStateMachine>
{
    protected override string Kind => "FSM";

    /// <summary>The manager of a name, made when it is first asked for.</summary>
    public static FSMManager GetManager(string? managerName = null) => ProcessManager.GetSystemOrCreate<FSMManager>(managerName);
}
