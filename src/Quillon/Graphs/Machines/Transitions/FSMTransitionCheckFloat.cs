/*
 * Binds FSMTransitionCheckNumber to float and replaces exact equality with a tolerance, since
 * computed floats seldom meet a point exactly.
 */
namespace Quillon.Graphs;

public sealed class FSMTransitionCheckFloat(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionCheckNumber<float>.JSONCtorArgs args) : FSMTransitionCheckNumber<float>(fsm, transitionId, args)
{
    /// <summary>For machines that code puts together: the name tells what is checked.</summary>
    public FSMTransitionCheckFloat(FiniteStateMachine fsm, JSONCtorArgs args)
        : this(fsm, $"CheckFloat_{args.Key}_{args.Compare}_{args.TriggerPoint}" + (args.Compare == nameof(Comparison.Equal) ? $"_{args.Tolerance}" : ""), args)
    {
    }

    public static FSMTransitionCheckFloat ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    /// <summary>
    /// The difference must be strictly smaller: with a Tolerance of 0.1, 5.05 equals 5. Tolerance
    /// has to be above 0 for Equal to hold at all.
    /// </summary>
    protected override bool IsEqual(float value, float point) => Math.Abs(value - point) < Args.Tolerance;
}
