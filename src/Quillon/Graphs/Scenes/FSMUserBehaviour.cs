namespace Quillon.Graphs;

/// <summary>Lets its object run through a state machine.</summary>
public class FSMUserBehaviour : GraphUserBehaviour
{
    private readonly FiniteStateMachineBehaviour? m_finiteStateMachine = null;
    private readonly bool m_initialiseUserOnEnable = true;
    private readonly bool m_initialiseUserOnEnableIfNoActiveState = true;
    private readonly bool m_clearUserOnDisable = true;

    protected override IGraphUser AcquireUserInstance() => new GraphUser(FSMStorageUtils.InitFSMHistory(new DynamicStorage(), RememberedSteps));

    protected override void Join() => m_finiteStateMachine.OrNull()?.AddUser(User, m_initialiseUserOnEnable, m_initialiseUserOnEnableIfNoActiveState);

    protected override void Leave() => m_finiteStateMachine.OrNull()?.RemoveUser(User, m_clearUserOnDisable);
}
