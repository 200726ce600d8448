/*
 * Counts seconds in the user's storage, not in the transition, so one instance can serve many
 * users at once. Entering sets the count to 0, each update adds to it, and leaving removes it.
 */
namespace Quillon.Graphs;

/// <summary>Fires so many seconds after its state was entered.</summary>
public sealed class FSMTransitionTimeout : FSMTransition
{
    public const string DefaultVariableName = "elapsedSeconds";

    private readonly JSONCtorArgs m_args;
    private readonly DynamicStorageKey<float> m_elapsedKey;

    /// <summary>
    /// An empty or null name falls back to the default one.
    /// </summary>
    public FSMTransitionTimeout(FiniteStateMachine fsm, DynamicIdentifier transitionId, JSONCtorArgs args) : base(fsm, transitionId) =>
        (m_args, m_elapsedKey) = (args, GetStorageKey(string.IsNullOrEmpty(args.VariableName) ? DefaultVariableName : args.VariableName));

    public static FSMTransitionTimeout ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(m_args);

    protected override void DoOnEnter(IGraphUser user, FSMStateChangeAction? action) => user.Storage.SetValue(m_elapsedKey, 0);

    protected override void DoOnLeave(IGraphUser user, FSMStateChangeAction? action) => user.Storage.RemoveValue(m_elapsedKey);

    /// <summary>
    /// Each call adds time, so it must run once per update. With a timeout of 1 and steps of 0.4,
    /// the sums 0.4, 0.8 and 1.2 fire on the third. A timeout of 0 fires at the first.
    /// </summary>
    protected override bool DoUpdate(IGraphUser user, GraphUpdateContext context) => user.Storage.AdjustValue(m_elapsedKey, context.DeltaTime) >= m_args.TimeoutSeconds;

    public sealed class JSONCtorArgs
    {
        public float TimeoutSeconds;
        public string VariableName = DefaultVariableName;
    }
}
