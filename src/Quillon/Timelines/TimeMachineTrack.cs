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
