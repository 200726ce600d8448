/*
 * Binds FSMTransitionCheckInRange to int, with both bounds inside: from 2 to 4, the values 2, 3
 * and 4 fire. Equal bounds ask for one exact number, and a Low above High for none.
 */
namespace Quillon.Graphs;

public sealed class FSMTransitionCheckIntInRange(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionCheckInRange<int>.JSONCtorArgs args) : FSMTransitionCheckInRange<int>(fsm, transitionId, args)
{
    /// <summary>For machines that code puts together: the name tells what is checked.</summary>
    public FSMTransitionCheckIntInRange(FiniteStateMachine fsm, JSONCtorArgs args) : this(fsm, $"CheckIntInRange_{args.Key}_{args.Low}_{args.High}", args)
    {
    }

    public static FSMTransitionCheckIntInRange ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));
}
