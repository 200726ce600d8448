/*
 * Goes through the clips in array order each time a frame is processed and sets the player's
 * PlayTime for those that are playing and whose condition is met. The track fills MarkerClips
 * beforehand; a label missing there leaves PlayTime as it is.
 */
namespace Quillon;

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
            // Only Pause is marked as done; jumps stay repeatable, which lets a section loop.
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
