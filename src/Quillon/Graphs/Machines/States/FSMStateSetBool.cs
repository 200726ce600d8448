/*
 * Stores a fixed true or false on entry; ValueFor is not overridden, so Operation has no effect
 * here.
 */
namespace Quillon.Graphs;

public sealed class FSMStateSetBool(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateSet<bool>.JSONCtorArgs args) : FSMStateSet<bool>(fsm, stateId, args)
{
    public static new FSMStateSetBool ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));
}
