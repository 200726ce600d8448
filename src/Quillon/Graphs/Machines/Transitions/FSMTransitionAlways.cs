/*
 * Lets the user go on at the first update that asks it, with no condition and no arguments to
 * read.
 */
namespace Quillon.Graphs;

public sealed class FSMTransitionAlways(FiniteStateMachine fsm, DynamicIdentifier transitionId) : FSMTransition(fsm, transitionId)
{
    public static FSMTransitionAlways ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId);

    protected override bool DoUpdate(IGraphUser user, GraphUpdateContext context) => true;
}
