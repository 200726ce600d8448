namespace Quillon;

/// <summary>A place to jump to, or a stretch in which the timeline jumps.</summary>
public sealed class TimeMachineClip : TimelineTrackClip
{
    public TimeMachineBehaviour Behaviour { get; private set; } = new();

    protected override void OnBehaviourPlay() => Behaviour.Listen();

    protected override void OnBehaviourPause() => Behaviour.StopListening();
}
