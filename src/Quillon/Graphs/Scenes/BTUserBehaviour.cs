namespace Quillon.Graphs;

/// <summary>Lets its object run through a behaviour tree.</summary>
public class BTUserBehaviour : GraphUserBehaviour
{
    private readonly BehaviourTreeBehaviour? m_behaviourTree = null;
    private readonly bool m_clearUserOnDisable = true;

    protected override IGraphUser AcquireUserInstance() => new GraphUser(BTStorageUtils.InitBTHistory(new DynamicStorage(), RememberedSteps));

    protected override void Join() => m_behaviourTree.OrNull()?.AddUser(User);

    protected override void Leave() => m_behaviourTree.OrNull()?.RemoveUser(User, m_clearUserOnDisable);
}
