namespace Quillon.Graphs;

/// <summary>The same for machines that move their users in the scene.</summary>
public sealed class FSMUserBehaviourSceneObject : FSMUserBehaviour, IGraphUser, IGraphUserBehaviour
{
    public IDynamicStorage Storage { get; } = FSMStorageUtils.InitFSMHistory(new DynamicStorage(), RememberedSteps);

    public Component Behaviour => this;

    public void DestroyUser() => Storage.Clear();

    protected override IGraphUser AcquireUserInstance() => this;
}
