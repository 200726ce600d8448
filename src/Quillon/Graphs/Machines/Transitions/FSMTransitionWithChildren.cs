/*
 * Gathers other transitions of the machine under one, and passes entering and leaving on to them
 * so that they can set up and clear what they keep for the user. FSMTransitionLogicOp builds on it
 * to give an answer from the children.
 */
namespace Quillon.Graphs;

/// <summary>Holds other transitions of the machine. By itself it never fires.</summary>
public class FSMTransitionWithChildren(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionWithChildren.JSONCtorArgs args) : FSMTransition(fsm, transitionId)
{
    private List<IFSMTransition>? m_childTransitions;

    /// <summary>Those of the named transitions that the machine has.</summary>
    public IReadOnlyList<IFSMTransition> ChildTransitions => Children;

    /// <summary>
    /// Looked up on first use, so children may join the machine after this transition is built. By
    /// then they must all be there: an unknown name is dropped for good and is not serialised.
    /// </summary>
    private protected List<IFSMTransition> Children =>
        m_childTransitions ??= [.. (args.ChildTransitionNames ?? []).Select(name => FSM.Transitions.GetValueOrDefault(name)).OfType<IFSMTransition>()];

    public static FSMTransitionWithChildren ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    /// <summary>
    /// Calling this resolves the named children first, so it too must wait until those are in the
    /// machine.
    /// </summary>
    public void AddChildTransition(IFSMTransition transition) => Children.Add(transition);

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(new JSONCtorArgs { ChildTransitionNames = NamesOfChildren() });

    private protected string[] NamesOfChildren() => [.. Children.Select(static child => child.TransitionId.Name)];

    protected override void DoOnEnter(IGraphUser user, FSMStateChangeAction? action)
    {
        foreach (IFSMTransition child in Children)
        {
            child.OnEnter(user, action);
        }
    }

    protected override void DoOnLeave(IGraphUser user, FSMStateChangeAction? action)
    {
        foreach (IFSMTransition child in Children)
        {
            child.OnLeave(user, action);
        }
    }

    public class JSONCtorArgs
    {
        public string[]? ChildTransitionNames = [];
    }
}
