namespace Quillon.Graphs;

/// <summary>States and the ways between them. What belongs to one user, its state first of all, lies in that user's storage.</summary>
public sealed class FiniteStateMachine : IGraph
{
    private readonly Dictionary<DynamicIdentifier, IFSMState> m_ownedStates = [];
    private readonly Dictionary<DynamicIdentifier, IFSMTransition> m_ownedTransitions = [];
    private bool m_isCircleTold;

    /// <param name="id">Its name.</param>
    /// <param name="isOverwriteOk">It may take the place of another one of that name.</param>
    /// <param name="skipAddToManager">Nobody is to find it by its name.</param>
    public FiniteStateMachine(DynamicIdentifier id, bool isOverwriteOk = false, bool skipAddToManager = false)
    {
        Id = id.Id;
        ActiveStateKey = new DynamicStorageKey("activeState", default, Id);
        if (!skipAddToManager)
        {
            FSMManager.GetManager().AddFSM(this, isOverwriteOk);
        }
    }

    public DynamicIdentifier Id { get; }

    /// <summary>Whether one update may lead through several states.</summary>
    public bool DoMultipleTransitions { get; set; } = true;

    /// <summary>Whether states that are only passed through are updated, too.</summary>
    public bool UpdateTransientStates { get; set; }

    public IFSMState? DefaultState { get; set; }

    public IReadOnlyDictionary<DynamicIdentifier, IFSMState> States => m_ownedStates;

    public IReadOnlyDictionary<DynamicIdentifier, IFSMTransition> Transitions => m_ownedTransitions;

    internal DynamicStorageKey<IFSMState> ActiveStateKey { get; }

    public void AddState(IFSMState state) => m_ownedStates[state.StateId] = state;

    public void AddTransition(IFSMTransition transition) => m_ownedTransitions[transition.TransitionId] = transition;

    public IFSMState? GetActiveState(IGraphUser user) => FSMStorageUtils.GetActiveState(this, user.Storage);

    /// <summary>Lets a user go on as far as its transitions lead, and updates the state in which it ends.</summary>
    public void Update(IGraphUser user, GraphUpdateContext context)
    {
        if (GetActiveState(user) is not { } start)
        {
            return;
        }
        IFSMState current = start;
        GraphUpdateContext check = context;
        for (int steps = 0; current.ShouldTransition(user, check) is { } step; check = check with { DeltaTime = 0 })
        {
            using (step)
            {
                if (step.ToState is not { } next)
                {
                    break;
                }
                SetActiveState(user, step);
                current = next;
            }
            if (!DoMultipleTransitions || current == start || IsCircle(++steps))
            {
                break;
            }
            if (UpdateTransientStates)
            {
                current.Update(user, check with { DeltaTime = 0 });
            }
        }
        current.Update(user, context);
    }

    /// <summary>Makes a step: the old state is left, the new one is kept and entered.</summary>
    public void SetActiveState(IGraphUser user, FSMStateChangeAction action)
    {
        (action.FromState ?? GetActiveState(user))?.OnLeave(user, action);
        FSMStorageUtils.SetActiveState(this, user.Storage, action);
        action.ToState?.OnEnter(user, action);
    }

    /// <summary>Lets a user begin, in the default state unless another one is given.</summary>
    /// <param name="user">The user.</param>
    /// <param name="action">The step elsewhere that has caused this, or null.</param>
    /// <param name="toState">Where it begins.</param>
    public void InitialiseUser(IGraphUser user, FSMStateChangeAction? action = null, IFSMState? toState = null)
    {
        toState ??= DefaultState;
        using (var step = FSMStateChangeAction.Create(FSMActionReason.InitialiseUser, toState: toState, parentAction: action))
        {
            SetActiveState(user, step);
        }
        if (UpdateTransientStates)
        {
            toState?.Update(user, new GraphUpdateContext(0, GraphUpdateType.InitialiseUser));
        }
    }

    /// <summary>Lets a user leave the machine.</summary>
    public void ClearUser(IGraphUser user, FSMStateChangeAction? action = null)
    {
        GetActiveState(user)?.OnLeave(user, action);
        using var step = FSMStateChangeAction.Create(FSMActionReason.ClearUser, parentAction: action);
        FSMStorageUtils.RemoveActiveState(this, user.Storage, step);
    }

    /// <summary>The machines that this one runs.</summary>
    public IReadOnlyList<FiniteStateMachine> GetDependencies() =>
        [.. m_ownedStates.Values.SelectMany(static state => state.GetDependencies()), .. m_ownedTransitions.Values.SelectMany(static transition => transition.GetDependencies())];

    public override string ToString() => Id.Name;

    /// <summary>Transitions that lead on for ever must not stop the game.</summary>
    private bool IsCircle(int steps)
    {
        if (steps <= m_ownedStates.Count)
        {
            return false;
        }
        if (!m_isCircleTold)
        {
            m_isCircleTold = true;
            QXOutput.LogError($"The transitions of the machine '{Id}' lead in a circle");
        }
        return true;
    }
}
