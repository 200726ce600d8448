namespace Quillon.Graphs;

/// <summary>Runs a behaviour tree for all who have joined.</summary>
public sealed class BehaviourTreeBehaviour : GraphBehaviour<BehaviourTree>
{
    private readonly GraphUpdateType m_updateType = GraphUpdateType.Update;

    protected override string KindOfAsset => "a BT";

    protected override void Start() => StartRoutine(Acquire());

    protected override bool UpdatesOnType(GraphUpdateType type) => type == m_updateType;

    protected override void UpdateUser(BehaviourTree graph, IGraphUser user, GraphUpdateContext context) => graph.Update(user, context);

    protected override void ClearUser(BehaviourTree graph, IGraphUser user) => graph.ClearUser(user);
}
