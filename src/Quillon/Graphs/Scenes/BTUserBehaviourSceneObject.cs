namespace Quillon.Graphs;

/// <summary>The same for trees that move their users in the scene.</summary>
public sealed class BTUserBehaviourSceneObject : BTUserBehaviour, IGraphUser, IGraphUserBehaviour
{
    public IDynamicStorage Storage { get; } = BTStorageUtils.InitBTHistory(new DynamicStorage(), RememberedSteps);

    public Component Behaviour => this;

    public void DestroyUser() => Storage.Clear();

    protected override IGraphUser AcquireUserInstance() => this;
}
