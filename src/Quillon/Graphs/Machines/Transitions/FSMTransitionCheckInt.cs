/*
 * Binds FSMTransitionCheckNumber to int and keeps its exact equality, so Tolerance plays no part.
 * With a TriggerPoint of 3, GreaterThan first fires at 4 and GreaterThanEqual at 3.
 */
namespace Quillon.Graphs;

public sealed class FSMTransitionCheckInt(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionCheckNumber<int>.JSONCtorArgs args) : FSMTransitionCheckNumber<int>(fsm, transitionId, args)
{
    /// <summary>For machines that code puts together: the name tells what is checked.</summary>
    public FSMTransitionCheckInt(FiniteStateMachine fsm, JSONCtorArgs args) : this(fsm, $"CheckInt_{args.Key}_{args.Compare}_{args.TriggerPoint}", args)
    {
    }

    public static FSMTransitionCheckInt ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));
}
