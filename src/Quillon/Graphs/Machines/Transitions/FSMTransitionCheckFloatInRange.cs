/*
 * Binds FSMTransitionCheckInRange to float. Both bounds count as inside: from 1 to 5, the values 1
 * and 5 fire and 5.1 does not. Low must not exceed High, or nothing fits.
 */
namespace Quillon.Graphs;

public sealed class FSMTransitionCheckFloatInRange(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionCheckInRange<float>.JSONCtorArgs args) : FSMTransitionCheckInRange<float>(fsm, transitionId, args)
{
    /// <summary>For machines that code puts together: the name tells what is checked.</summary>
    public FSMTransitionCheckFloatInRange(FiniteStateMachine fsm, JSONCtorArgs args) : this(fsm, $"CheckFloatInRange_{args.Key}_{args.Low}_{args.High}", args)
    {
    }

    public static FSMTransitionCheckFloatInRange ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));
}
