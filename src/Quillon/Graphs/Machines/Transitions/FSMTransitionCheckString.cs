/*
 * Compares a stored text with TriggerOn on each update, character by character and without regard
 * to culture; Compare only decides whether letter case counts.
 */
namespace Quillon.Graphs;

/// <summary>Fires on a text.</summary>
public sealed class FSMTransitionCheckString(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionCheckString.JSONCtorArgs args) : FSMTransitionCheck<FSMTransitionCheckString.JSONCtorArgs>(fsm, transitionId, args)
{
    /// <summary>
    /// An unknown name in Compare throws on construction. Just two cases exist, so whatever is not
    /// EqualCaseSensitive ignores case.
    /// </summary>
    private readonly StringComparison m_compare = Enum.Parse<Comparison>(args.Compare, ignoreCase: true) == Comparison.EqualCaseSensitive ? StringComparison.Ordinal : StringComparison.OrdinalIgnoreCase;

    /// <summary>For machines that code puts together: the name tells what is checked.</summary>
    public FSMTransitionCheckString(FiniteStateMachine fsm, JSONCtorArgs args) : this(fsm, $"CheckString_{args.Key}_{args.Compare}_{args.TriggerOn}", args)
    {
    }

    public enum Comparison { EqualCaseSensitive, EqualCaseInsensitive }

    public static FSMTransitionCheckString ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    /// <summary>
    /// Null on either side is allowed and equals only null, so a TriggerOn that was left out
    /// matches only where storage gives back null. An empty text is not the same as null.
    /// </summary>
    protected override bool Holds(IDynamicStorage storage) => string.Equals(storage.GetValue<string>(StorageKey), Args.TriggerOn, m_compare);

    public sealed class JSONCtorArgs : StoredValueArgs
    {
        public string? TriggerOn;
        public string Compare = nameof(Comparison.EqualCaseSensitive);
    }
}
