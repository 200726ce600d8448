namespace Engine;

/// <summary>Plays clips of several objects at their times and gives signals in between.</summary>
public sealed class TimelinePlayer : Component
{
    private static readonly List<TimelinePlayer> s_all = [];

    private bool m_isPlaying;

    public TimelineClip[] Clips { get; set; } = [];

    public TimelineSignal[] Signals { get; set; } = [];

    public TimelineTrack[] Tracks { get; set; } = [];

    public bool PlayOnEnable { get; set; }

    public bool UsesRealTime { get; set; }

    /// <summary>Comes when everything has been played, or was skipped.</summary>
    public EngineEvent OnStopped { get; } = new();

    public bool IsPlaying => m_isPlaying;

    /// <summary>Where the play head is; the next frame goes on from there.</summary>
    public float PlayTime { get; set; }

    /// <summary>The end of the last clip or signal.</summary>
    public float Duration
    {
        get
        {
            float end = 0;
            foreach (TimelineClip clip in Clips)
            {
                end = Math.Max(end, clip.Start + (clip.Clip?.Length ?? 0));
            }
            foreach (TimelineSignal signal in Signals)
            {
                end = Math.Max(end, signal.Time);
            }
            foreach (TimelineTrack track in Tracks)
            {
                end = Math.Max(end, track.End);
            }
            return end;
        }
    }

    /// <summary>Begins, or goes on after a pause.</summary>
    public void Play() => m_isPlaying = true;

    public void Pause()
    {
        m_isPlaying = false;
        Array.ForEach(Tracks, track => track.Stop());
    }

    /// <summary>Stops and goes back to the start.</summary>
    public void Stop()
    {
        Pause();
        PlayTime = 0;
    }

    /// <summary>Goes to the end at once: every clip ends as it would have, and all signals that were left are given.</summary>
    public void Skip()
    {
        m_isPlaying = true;
        Advance(Duration - PlayTime + 1);
        End();
    }

    internal static void Reset() => s_all.Clear();

    internal static void RunAll()
    {
        for (int i = 0; i < s_all.Count; i++)
        {
            if (s_all[i].m_isPlaying)
            {
                World.Run(s_all[i], static player => player.Run(player.UsesRealTime ? Time.UnscaledDelta : Time.Delta), "timeline");
            }
        }
    }

    protected internal override void OnEnable()
    {
        s_all.Add(this);
        if (PlayOnEnable)
        {
            Play();
        }
    }

    protected internal override void OnDisable()
    {
        s_all.Remove(this);
        Array.ForEach(Tracks, track => track.Stop());
    }

    /// <summary>Plays on. The tracks may move the play head, and so keep the end away.</summary>
    private void Run(float seconds)
    {
        float from = PlayTime, to = PlayTime + seconds;
        Advance(seconds);
        for (int i = 0; i < Tracks.Length && m_isPlaying; i++)
        {
            Tracks[i].Run(this, from, to);
        }
        if (PlayTime > Duration)
        {
            End();
        }
    }

    private void End()
    {
        if (m_isPlaying)
        {
            Stop();
            OnStopped.Invoke();
        }
    }

    private void Advance(float seconds)
    {
        float from = PlayTime, to = PlayTime += seconds;
        foreach (TimelineClip clip in Clips)
        {
            clip.Show(from, to);
        }
        foreach (TimelineSignal signal in Signals)
        {
            if (signal.Time >= from && signal.Time < to)
            {
                signal.OnSignal.Invoke();
            }
        }
    }
}
