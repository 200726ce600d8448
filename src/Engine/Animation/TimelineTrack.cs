namespace Engine;

/// <summary>A row of a timeline whose clips do what the game wants of them.</summary>
public abstract class TimelineTrack
{
    /// <summary>Clips that end together by their numbers may differ by this much.</summary>
    private const float Rounding = 1e-4f;

    private TimelineMixer? m_mixer;

    /// <summary>The end of the last clip.</summary>
    public float End
    {
        get
        {
            float end = 0;
            foreach (TimelineTrackClip clip in AllClips)
            {
                end = Math.Max(end, clip.End);
            }
            return end;
        }
    }

    private protected abstract TimelineTrackClip[] AllClips { get; }

    /// <summary>Makes what acts for the row; comes when the timeline first plays.</summary>
    protected abstract TimelineMixer CreateTrackMixer();

    /// <summary>Tells the clips that the play head comes to or leaves, and then lets the row act.</summary>
    internal void Run(TimelinePlayer player, float from, float to)
    {
        m_mixer ??= CreateTrackMixer();
        foreach (TimelineTrackClip clip in AllClips)
        {
            clip.SetPlaying(clip.Start <= to && clip.End > from + Rounding);
        }
        m_mixer.ProcessFrame(player);
    }

    internal void Stop()
    {
        foreach (TimelineTrackClip clip in AllClips)
        {
            clip.SetPlaying(false);
        }
    }
}

/// <summary>A row with clips of one kind.</summary>
public abstract class TimelineTrack<TClip> : TimelineTrack where TClip : TimelineTrackClip
{
    public TClip[] Clips { get; set; } = [];

    private protected sealed override TimelineTrackClip[] AllClips => Clips;
}
