/*
 * Ends the machine for a user: HasFinished, inherited from FSMStateFinished, and IsEndState both
 * answer true here.
 */
namespace Quillon.Graphs;

/// <summary>The end of the whole machine.</summary>
public sealed class FSMStateEnd(FiniteStateMachine fsm, DynamicIdentifier stateId) : FSMStateFinished(fsm, stateId)
{
    public static new FSMStateEnd ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId);

    public override bool IsEndState() => true;
}
