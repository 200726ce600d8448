namespace Engine;

/// <summary>
/// Plays one clip at a time and changes to another when a trigger says so, or when one has ended. It also keeps numbers by their names,
/// for what moves all the time.
/// </summary>
public sealed class Animator : Component
{
    private static readonly List<Animator> s_all = [];

    private readonly Dictionary<AnimatorState, ClipState> m_clips = [];
    private readonly Dictionary<int, float> m_numbers = [];
    private AnimatorState? m_state;

    /// <summary>The first one is where the animator begins.</summary>
    public AnimatorState[] States { get; set; } = [];

    public AnimatorTransition[] Transitions { get; set; } = [];

    public float Speed { get; set; } = 1;

    public bool UsesRealTime { get; set; }

    public string StateName => m_state?.Name ?? "";

    /// <summary>The number that stands for a name in the calls below, the same on every machine.</summary>
    public static int StringToHash(string name)
    {
        uint hash = 2166136261;
        foreach (char letter in name)
        {
            hash = (hash ^ letter) * 16777619;
        }
        return (int)hash;
    }

    public float GetFloat(int hash) => m_numbers.GetValueOrDefault(hash);

    public bool GetBool(int hash) => GetFloat(hash) != 0;

    public void SetFloat(int hash, float value) => m_numbers[hash] = value;

    /// <summary>Brings a number nearer to a value; most of the way takes the damp time.</summary>
    public void SetFloat(int hash, float value, float dampTime, float seconds) =>
        m_numbers[hash] = dampTime > 0 ? float.Lerp(GetFloat(hash), value, 1 - MathF.Exp(-seconds / dampTime)) : value;

    public void SetBool(int hash, bool value) => m_numbers[hash] = value ? 1 : 0;

    public void SetTrigger(string name) => SetTrigger(StringToHash(name));

    /// <summary>Takes the way that the trigger opens from the current state; without one nothing happens.</summary>
    public void SetTrigger(int hash)
    {
        foreach (AnimatorTransition transition in Transitions)
        {
            if (transition.Hash == hash && (transition.From.Length == 0 || Array.IndexOf(transition.From, StateName) >= 0))
            {
                Enter(transition.To);
                return;
            }
        }
    }

    internal static void Reset() => s_all.Clear();

    internal static void RunAll()
    {
        for (int i = 0; i < s_all.Count; i++)
        {
            World.Run(s_all[i], static animator => animator.Run(), "clip");
        }
    }

    /// <summary>Finds all that the states move, so that nothing has to be found when they are first played.</summary>
    public void Prepare()
    {
        foreach (AnimatorState state in States)
        {
            PlayingOf(state);
        }
    }

    protected internal override void Awake() => Prepare();

    protected internal override void OnEnable()
    {
        s_all.Add(this);
        if (m_state is null && States.Length > 0)
        {
            Enter(States[0].Name);
        }
    }

    protected internal override void OnDisable() => s_all.Remove(this);

    private void Run()
    {
        if (m_state?.Clip is not { } || !m_clips.TryGetValue(m_state, out ClipState? clip))
        {
            return;
        }
        if (clip.Enabled)
        {
            clip.Advance((UsesRealTime ? Time.UnscaledDelta : Time.Delta) * Speed);
        }
        if (!clip.Enabled && m_state.Next.Length > 0)
        {
            Enter(m_state.Next);
        }
    }

    private void Enter(string name)
    {
        m_state = StateOf(name);
        if (PlayingOf(m_state) is { } playing)
        {
            (playing.Enabled, playing.Time) = (true, 0);
            playing.Sample();
        }
    }

    private ClipState? PlayingOf(AnimatorState state)
    {
        if (!m_clips.TryGetValue(state, out ClipState? playing) && state.Clip is { } clip)
        {
            m_clips[state] = playing = new ClipState(clip, SceneObject) { Speed = state.Speed };
        }
        return playing;
    }

    private AnimatorState StateOf(string name) =>
        States.Find(name, static (state, name) => state.Name == name) ?? throw new ArgumentException($"{this} has no state '{name}'", nameof(name));
}
