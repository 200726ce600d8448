/*
 * Works as a timeout whose length differs from visit to visit. Both the drawn length and the
 * elapsed seconds lie in the user's storage, so that users sharing this transition each have their
 * own. They are written on entry, compared on each update and removed on leaving.
 */
namespace Quillon.Graphs;

/// <summary>Fires some time after its state was entered; how long is drawn anew each time.</summary>
public sealed class FSMTransitionTimeoutRandom : FSMTransition
{
    public const string DefaultElapsedName = "elapsedSeconds";
    public const string DefaultTimeoutName = "timeoutSeconds";

    private readonly JSONCtorArgs m_args;
    private readonly DynamicStorageKey<float> m_elapsedKey;
    private readonly DynamicStorageKey<float> m_timeoutKey;

    /// <summary>
    /// The two names must differ: under one name, the elapsed time would overwrite the drawn
    /// length.
    /// </summary>
    public FSMTransitionTimeoutRandom(FiniteStateMachine fsm, DynamicIdentifier transitionId, JSONCtorArgs args) : base(fsm, transitionId)
    {
        m_args = args;
        m_elapsedKey = GetStorageKey(string.IsNullOrEmpty(args.ElapsedVariableName) ? DefaultElapsedName : args.ElapsedVariableName);
        m_timeoutKey = GetStorageKey(string.IsNullOrEmpty(args.TimeoutVariableName) ? DefaultTimeoutName : args.TimeoutVariableName);
    }

    public static FSMTransitionTimeoutRandom ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(m_args);

    protected override void DoOnEnter(IGraphUser user, FSMStateChangeAction? action)
    {
        // Drawn here and not in DoUpdate, so that the goal stays put while the time runs.
        user.Storage.SetValue(m_timeoutKey, Rng.Shared.Range(m_args.MinTimeoutSeconds, m_args.MaxTimeoutSeconds));
        user.Storage.SetValue(m_elapsedKey, 0);
    }

    protected override void DoOnLeave(IGraphUser user, FSMStateChangeAction? action)
    {
        user.Storage.RemoveValue(m_timeoutKey);
        user.Storage.RemoveValue(m_elapsedKey);
    }

    /// <summary>
    /// Adds the step first, then compares. If 3.1 was drawn and each step is 0.5, six updates reach
    /// 3.0 and the seventh, at 3.5, fires.
    /// </summary>
    protected override bool DoUpdate(IGraphUser user, GraphUpdateContext context) => user.Storage.AdjustValue(m_elapsedKey, context.DeltaTime) >= user.Storage.GetValue(m_timeoutKey);

    public sealed class JSONCtorArgs
    {
        public float MinTimeoutSeconds;
        public float MaxTimeoutSeconds;
        public string ElapsedVariableName = DefaultElapsedName;
        public string TimeoutVariableName = DefaultTimeoutName;
    }
}
