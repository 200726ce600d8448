/*
 * Stores a fixed text on entry through the plain ValueFor of FSMStateSet, so Operation has no
 * effect here.
 */
namespace Quillon.Graphs;

public sealed class FSMStateSetString(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateSet<string>.JSONCtorArgs args) : FSMStateSet<string>(fsm, stateId, args)
{
    public static new FSMStateSetString ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));
}
