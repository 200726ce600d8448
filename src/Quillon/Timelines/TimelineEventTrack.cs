namespace Quillon;

/// <summary>A row whose clips call what the scene binds to them, each when the play head comes to it.</summary>
public sealed class TimelineEventTrack : TimelineTrack<TimelineEventClip>
{
    protected override TimelineMixer CreateTrackMixer() => new TimelineEventMixerBehaviour();

    /// <summary>The clips do everything themselves.</summary>
    private sealed class TimelineEventMixerBehaviour : TimelineMixer
    {
        protected override void ProcessFrame(TimelinePlayer player) { }
    }
}
