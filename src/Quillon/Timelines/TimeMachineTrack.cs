namespace Quillon;

/// <summary>A row of a timeline that makes it jump, for instance back to the start of a section until the player presses a button.</summary>
public sealed class TimeMachineTrack : TimelineTrack<TimeMachineClip>
{
    protected override TimelineMixer CreateTrackMixer()
    {
        var mixer = new TimeMachineMixerBehaviour(Clips);
        foreach (TimeMachineClip clip in Clips)
        {
            clip.DisplayName = clip.Behaviour.Describe();
            if (clip.Behaviour is { Action: TimeMachineAction.Marker or TimeMachineAction.JumpToEnd, MarkerLabel.Length: > 0 })
            {
                mixer.MarkerClips.TryAdd(clip.Behaviour.MarkerLabel, clip);
            }
        }
        return mixer;
    }
}

/// <summary>A place to jump to, or a stretch in which the timeline jumps.</summary>
public sealed class TimeMachineClip : TimelineTrackClip
{
    public TimeMachineBehaviour Behaviour { get; private set; } = new();

    protected override void OnBehaviourPlay() => Behaviour.Listen();

    protected override void OnBehaviourPause() => Behaviour.StopListening();
}

/// <summary>Moves the play head as the clips under it say.</summary>
public sealed class TimeMachineMixerBehaviour(TimeMachineClip[] clips) : TimelineMixer
{
    /// <summary>The first clip of each label.</summary>
    public Dictionary<string, TimeMachineClip> MarkerClips { get; } = [];

    protected override void ProcessFrame(TimelinePlayer player)
    {
        foreach (TimeMachineClip clip in clips)
        {
            TimeMachineBehaviour behaviour = clip.Behaviour;
            if (!clip.IsPlaying || behaviour.ClipExecuted || !behaviour.ConditionMet)
            {
                continue;
            }
            behaviour.ClipExecuted = behaviour.Action == TimeMachineAction.Pause;
            player.PlayTime = behaviour.Action switch
            {
                TimeMachineAction.JumpToTime => behaviour.TimeToJumpTo,
                TimeMachineAction.JumpToMarker => MarkerClips.GetValueOrDefault(behaviour.MarkerToJumpTo)?.Start ?? player.PlayTime,
                TimeMachineAction.JumpToEnd => MarkerClips.GetValueOrDefault(behaviour.MarkerLabel)?.End ?? player.PlayTime,
                _ => player.PlayTime,
            };
        }
    }
}
