namespace Quillon.Graphs;

/// <summary>Makes its object a user of a graph while it is enabled.</summary>
public abstract class GraphUserBehaviour : Component
{
    /// <summary>How many steps users of scenes remember.</summary>
    protected const int RememberedSteps = 5;

    public IGraphUser User { get; private set; } = null!;

    protected override void Awake() => User = AcquireUserInstance();

    protected override void OnEnable() => Join();

    protected override void OnDisable() => Leave();

    protected override void OnDestroy() => ReleaseUserInstance();

    protected abstract IGraphUser AcquireUserInstance();

    protected virtual void ReleaseUserInstance() => User?.DestroyUser();

    protected abstract void Join();

    protected abstract void Leave();
}
