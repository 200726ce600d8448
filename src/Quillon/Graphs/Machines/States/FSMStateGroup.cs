/*
 * Runs several states of the same machine as if they were one, by passing each enter, leave and
 * update on to them in list order. The list is built from the names in the arguments on first use
 * and kept from then on.
 */
namespace Quillon.Graphs;

/// <summary>Several states at once. Where the user goes is decided by the group's own transitions alone.</summary>
public sealed class FSMStateGroup(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateGroup.JSONCtorArgs args) : FSMState(fsm, stateId)
{
    private List<IFSMState>? m_states;

    /// <summary>Those of the named states that the machine has.</summary>
    public IReadOnlyList<IFSMState> States => Members;

    /// <summary>
    /// The first use fixes the list: a name the machine does not know by then is dropped, and is
    /// missing from the serialised names too. A null States counts as empty.
    /// </summary>
    private List<IFSMState> Members => m_states ??= [.. (args.States ?? []).Select(name => FSM.States.GetValueOrDefault(name)).OfType<IFSMState>()];

    public static new FSMStateGroup ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    /// <summary>
    /// Not to be called while a member is being entered, left or updated, since a list that changes
    /// under its foreach throws.
    /// </summary>
    public void AddState(IFSMState state) => Members.Add(state);

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(new JSONCtorArgs { States = [.. Members.Select(static state => state.StateId.Name)] });

    protected override void DoOnEnter(IGraphUser user, FSMStateChangeAction? action)
    {
        foreach (IFSMState state in Members)
        {
            state.OnEnter(user, action);
        }
    }

    protected override void DoOnLeave(IGraphUser user, FSMStateChangeAction? action)
    {
        foreach (IFSMState state in Members)
        {
            state.OnLeave(user, action);
        }
    }

    protected override void DoUpdate(IGraphUser user, GraphUpdateContext context)
    {
        foreach (IFSMState state in Members)
        {
            state.Update(user, context);
        }
    }

    public sealed class JSONCtorArgs
    {
        public string[]? States = [];
    }
}
