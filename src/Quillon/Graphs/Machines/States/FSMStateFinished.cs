namespace Quillon.Graphs;

/// <summary>Whoever is here has nothing more to do.</summary>
public class FSMStateFinished(FiniteStateMachine fsm, DynamicIdentifier stateId) : FSMState(fsm, stateId)
{
    public static new FSMStateFinished ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId);

    public override bool HasFinished(IGraphUser user) => true;
}
