namespace Quillon.Graphs;

/// <summary>Fires when another state of the machine has nothing more to do for the user.</summary>
public sealed class FSMTransitionHasFinished(FiniteStateMachine fsm, DynamicIdentifier transitionId, IFSMState state) : FSMTransition(fsm, transitionId)
{
    /// <summary>Null as long as there is no such state: it may still come.</summary>
    public static FSMTransitionHasFinished? ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) =>
        fsm.States.TryGetValue(PlainJson.Read<JSONCtorArgs>(jsonCtorArgs).State, out IFSMState? state) ? new(fsm, transitionId, state) : null;

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(new JSONCtorArgs { State = state.StateId.Name });

    protected override bool DoUpdate(IGraphUser user, GraphUpdateContext context) => state.HasFinished(user);

    public sealed class JSONCtorArgs
    {
        public string State = "";
    }
}
