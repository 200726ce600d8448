using System.Diagnostics.CodeAnalysis;

namespace Quillon.Graphs;

/// <summary>Knows the state machines by their names.</summary>
public sealed class FSMManager : GraphManager<FiniteStateMachine>
{
    protected override string Kind => "FSM";

    /// <summary>The manager of a name, made when it is first asked for.</summary>
    public static FSMManager GetManager(string? managerName = null) => ProcessManager.GetSystemOrCreate<FSMManager>(managerName);

    public void AddFSM(FiniteStateMachine fsm, bool isOverwriteOk) => Add(fsm, isOverwriteOk);

    public bool TryAcquireFSM(DynamicIdentifier id, [NotNullWhen(true)] out FiniteStateMachine? fsm) => TryAcquire(id, out fsm);

    public bool ReleaseFSM(DynamicIdentifier id) => Release(id);

    public bool ReleaseFSM(FiniteStateMachine fsm) => Release(fsm.Id);

    /// <summary>Lets each machine of a file go once.</summary>
    public void ReleaseFSMs(IReadOnlyDictionary<string, FiniteStateMachine> fsms)
    {
        foreach (FiniteStateMachine fsm in fsms.Values)
        {
            ReleaseFSM(fsm);
        }
    }

    public bool FSMExists(DynamicIdentifier id) => TryGet(id, out _);

    public bool TryGetFSM(DynamicIdentifier id, [NotNullWhen(true)] out FiniteStateMachine? fsm) => TryGet(id, out fsm);

    public void ClearAllFSMs() => Clear();
}
