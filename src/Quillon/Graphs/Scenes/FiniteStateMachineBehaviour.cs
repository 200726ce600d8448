using System.Collections;

namespace Quillon.Graphs;

/// <summary>Runs a state machine for all who have joined.</summary>
public sealed class FiniteStateMachineBehaviour : GraphBehaviour<FiniteStateMachine>
{
    private readonly bool m_initialiseOnStart = true;
    private readonly UpdateType m_updateType = UpdateType.Update;
    private readonly List<IGraphUser> m_usersPendingInitialise = [];

    public enum UpdateType { Update, FixedUpdate, All }

    protected override string KindOfAsset => "an FSM";

    /// <summary>Begins to load the machine, and tells whether there is one then.</summary>
    public void Initialise(Action<bool>? onDone = null) => StartRoutine(Load(onDone));

    /// <summary>Lets somebody join.</summary>
    /// <param name="user">Who.</param>
    /// <param name="initialiseUser">It begins anew.</param>
    /// <param name="initialiseUserIfNoActiveState">It begins unless it was here before.</param>
    public void AddUser(IGraphUser user, bool initialiseUser, bool initialiseUserIfNoActiveState)
    {
        AddUser(user);
        if (!initialiseUser && !initialiseUserIfNoActiveState)
        {
            return;
        }
        if (Graph is not { } machine)
        {
            m_usersPendingInitialise.Add(user);
        }
        else if (initialiseUser || machine.GetActiveState(user) is null)
        {
            machine.InitialiseUser(user);
        }
    }

    protected override void Start()
    {
        if (m_initialiseOnStart)
        {
            Initialise();
        }
    }

    protected override bool UpdatesOnType(GraphUpdateType type) => type switch
    {
        GraphUpdateType.Update => m_updateType != UpdateType.FixedUpdate,
        GraphUpdateType.FixedUpdate => m_updateType != UpdateType.Update,
        _ => false,
    };

    protected override void UpdateUser(FiniteStateMachine graph, IGraphUser user, GraphUpdateContext context) => graph.Update(user, context);

    protected override void ClearUser(FiniteStateMachine graph, IGraphUser user) => graph.ClearUser(user);

    protected override void OnLeft(IGraphUser user) => m_usersPendingInitialise.Remove(user);

    protected override void OnArrived()
    {
        if (Graph is { } machine)
        {
            m_usersPendingInitialise.ForEach(user => machine.InitialiseUser(user));
            m_usersPendingInitialise.Clear();
        }
    }

    private IEnumerator Load(Action<bool>? onDone)
    {
        yield return Acquire();
        onDone?.Invoke(Graph is not null);
    }
}
