/*
 * Binds FSMStateSetNumber to float, so that entering the state sets, raises or multiplies a stored
 * float as Operation says.
 */
namespace Quillon.Graphs;

public sealed class FSMStateSetFloat(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateSet<float>.JSONCtorArgs args) : FSMStateSetNumber<float>(fsm, stateId, args)
{
    public static new FSMStateSetFloat ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));
}
