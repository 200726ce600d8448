/*
 * Binds FSMStateSetNumber to int, where a result out of range wraps: int.MaxValue plus 1 gives
 * int.MinValue.
 */
namespace Quillon.Graphs;

public sealed class FSMStateSetInt(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateSet<int>.JSONCtorArgs args) : FSMStateSetNumber<int>(fsm, stateId, args)
{
    public static new FSMStateSetInt ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));
}
