/*
 * Compares a stored number with TriggerPoint on each update, in the way that Compare names.
 * Subclasses fix the type of number and may override what equal means.
 */
namespace Quillon.Graphs;

/// <summary>Fires when a number has come far enough. One that is missing counts as 0.</summary>
public abstract class FSMTransitionCheckNumber<T>(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionCheckNumber<T>.JSONCtorArgs args)
    : FSMTransitionCheck<FSMTransitionCheckNumber<T>.JSONCtorArgs>(fsm, transitionId, args) where T : struct, INumber<T>
{
    /// <summary>
    /// Parsed once here, so a misspelt Compare throws when the transition is built and not during
    /// an update.
    /// </summary>
    private readonly Comparison m_compare = Enum.Parse<Comparison>(args.Compare, ignoreCase: true);

    public enum Comparison { GreaterThan, GreaterThanEqual, LessThan, LessThanEqual, Equal }

    protected override bool Holds(IDynamicStorage storage)
    {
        T value = storage.GetValueOnly<T>(StorageKey), point = Args.TriggerPoint;
        return m_compare switch
        {
            Comparison.GreaterThan => value > point,
            Comparison.GreaterThanEqual => value >= point,
            Comparison.LessThan => value < point,
            Comparison.LessThanEqual => value <= point,
            _ => IsEqual(value, point),
        };
    }

    /// <summary>
    /// Exact by default, which suits whole numbers; FSMTransitionCheckFloat overrides it to make
    /// use of Tolerance.
    /// </summary>
    protected virtual bool IsEqual(T value, T point) => value == point;

    public sealed class JSONCtorArgs : StoredValueArgs
    {
        public T TriggerPoint;

        /// <summary>Broken numbers that differ by less are equal.</summary>
        public T Tolerance;
        public string Compare = nameof(Comparison.GreaterThan);
    }
}
