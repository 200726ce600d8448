namespace Quillon;

/// <summary>A place on a timeline at which something is called. A call that fails is logged, and the timeline plays on.</summary>
public sealed class TimelineEventClip : TimelineTrackClip
{
    public EngineEvent OnPlay { get; } = new();

    protected override void OnBehaviourPlay() => OnPlay.Invoke();
}
