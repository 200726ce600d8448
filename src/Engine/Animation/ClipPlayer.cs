namespace Engine;

/// <summary>Plays clips on its object, by their names.</summary>
public sealed class ClipPlayer : Component
{
    private static readonly List<ClipPlayer> s_playing = [];

    private readonly List<ClipState> m_states = [];

    /// <summary>The clip that is coming up over the others, or null.</summary>
    private ClipState? m_comingUp;

    public AnimationClip[] Clips { get; set; } = [];

    /// <summary>The clip that is played when none is named: the first one, unless another was set.</summary>
    public AnimationClip? Clip
    {
        get => field ?? (Clips.Length > 0 ? Clips[0] : null);
        set;
    }

    public bool PlayOnEnable { get; set; }

    /// <summary>Whether a stopped or slowed game does not matter, as for menus.</summary>
    public bool UsesRealTime { get; set; }

    public bool IsPlaying => m_states.Exists(static state => state.Enabled);

    /// <summary>How a clip of this player stands: its speed, weight, time and wrapping can be changed there.</summary>
    public ClipState this[string name] => StateOf(name) ?? throw new ArgumentException($"{this} has no clip '{name}'", nameof(name));

    public void Play() => Play(Clip?.Name ?? "");

    /// <summary>Plays a clip from its start; the others of this object stop.</summary>
    public void Play(string name)
    {
        if (StateOf(name) is not { } state)
        {
            Log.Error($"{this} has no clip '{name}'");
            return;
        }
        Stop();
        (state.Enabled, state.Time) = (true, state.Speed < 0 ? state.Clip.Length : 0);
        state.Sample();
    }

    /// <summary>Plays a clip from its start and lets it come up over those that are on their way; then they stop.</summary>
    public void CrossFade(string name, float seconds)
    {
        if (seconds <= 0 || !IsPlaying || StateOf(name) is not { } state)
        {
            Play(name);
            return;
        }
        state.Stop();
        m_states.Remove(state);
        m_states.Add(state);
        (state.Enabled, state.Time) = (true, state.Speed < 0 ? state.Clip.Length : 0);
        state.FadeIn(seconds);
        m_comingUp = state;
    }

    /// <summary>Whether a clip of this name is on its way.</summary>
    public bool IsPlayingClip(string name) => Find(name) is { Enabled: true };

    /// <summary>Stops one clip; everything stays as it is.</summary>
    public void Stop(string name) => Find(name)?.Stop();

    /// <summary>Stops all clips; everything stays as it is.</summary>
    public void Stop()
    {
        m_comingUp = null;
        foreach (ClipState state in m_states)
        {
            state.Stop();
        }
    }

    /// <summary>Puts everything as it is at the start of the clip.</summary>
    public void Rewind()
    {
        if (Clip is { } clip)
        {
            ClipState state = this[clip.Name];
            state.Time = 0;
            state.Sample();
        }
    }

    internal static void Reset() => s_playing.Clear();

    internal static void RunAll()
    {
        for (int i = 0; i < s_playing.Count; i++)
        {
            World.Run(s_playing[i], static player => player.Run(), "clip");
        }
    }

    protected internal override void OnEnable()
    {
        s_playing.Add(this);
        if (PlayOnEnable)
        {
            Play();
        }
    }

    protected internal override void OnDisable() => s_playing.Remove(this);

    private void Run()
    {
        float seconds = UsesRealTime ? Time.UnscaledDelta : Time.Delta;
        for (int i = 0; i < m_states.Count; i++)                            // a clip's event may begin another clip
        {
            if (m_states[i].Enabled)
            {
                m_states[i].Advance(seconds);
            }
        }
        if (m_comingUp is { IsFading: false } top)
        {
            m_comingUp = null;
            foreach (ClipState state in m_states)
            {
                if (state != top)
                {
                    state.Stop();
                }
            }
        }
    }

    private ClipState? StateOf(string name)
    {
        ClipState? state = Find(name);
        for (int i = 0; i <= Clips.Length && state is null; i++)
        {
            AnimationClip? clip = i < Clips.Length ? Clips[i] : Clip;
            if (clip?.Name == name)
            {
                m_states.Add(state = new ClipState(clip, SceneObject));
            }
        }
        return state;
    }

    private ClipState? Find(string name) => m_states.Find(name, static (state, name) => state.Clip.Name == name);
}
