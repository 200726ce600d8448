namespace Engine;

/// <summary>A clip on its way on one object.</summary>
public sealed class ClipState
{
    private readonly SceneObject m_player;
    private readonly float m_length;
    private readonly (Func<float> Get, Action<float> Set, AnimationCurve Curve, bool IsAngle)[] m_values;
    private (float From, float To, float Speed)? m_fade;

    internal ClipState(AnimationClip clip, SceneObject player)
    {
        (Clip, m_player, WrapMode, m_length) = (clip, player, clip.WrapMode, clip.Length);
        m_values = [.. clip.Values.Select(value => ValueBinding.Bind(player, value) is var (get, set) ? (get, set, value.Curve, value.IsAngle) : default)];
    }

    public AnimationClip Clip { get; }

    /// <summary>Whether the clip moves on and shows itself.</summary>
    public bool Enabled { get; set; }

    /// <summary>1 plays as authored, 0 stands still, -1 plays backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>How far values go from what they are towards what the clip says.</summary>
    public float Weight { get; set; } = 1;

    public WrapMode WrapMode { get; set; }

    /// <summary>Seconds from the start; with loops they go on counting.</summary>
    public float Time { get; set; }

    /// <summary>The time as a share of the length.</summary>
    public float NormalizedTime
    {
        get => m_length > 0 ? Time / m_length : 0;
        set => Time = value * m_length;
    }

    /// <summary>Sets everything as it is at the current time.</summary>
    public void Sample()
    {
        float time = Wrap(Time);
        foreach ((Func<float> get, Action<float> set, AnimationCurve curve, bool isAngle) in m_values)
        {
            float value = curve.Evaluate(time);
            set(Weight >= 1 ? value : isAngle ? Maths.LerpAngle(get(), value, Weight) : float.Lerp(get(), value, Weight));
        }
    }

    /// <summary>Brings the weight to another value, evenly. When the clip stops, the weight is again what it was before.</summary>
    public void Fade(float weight, float seconds) => m_fade = (m_fade?.From ?? Weight, weight, Math.Abs(weight - Weight) / seconds);

    internal bool IsFading => m_fade is var (_, to, _) && Weight != to;

    /// <summary>Lets the clip come up from nothing to its weight.</summary>
    internal void FadeIn(float seconds)
    {
        m_fade = (Weight, Weight, Weight / seconds);
        Weight = 0;
    }

    internal void Stop()
    {
        Enabled = false;
        Weight = m_fade?.From ?? Weight;
        m_fade = null;
    }

    internal void Advance(float seconds)
    {
        if (m_fade is var (_, goal, speed))
        {
            Weight = Maths.MoveTowards(Weight, goal, speed * seconds);
        }
        float before = Time;
        Time += seconds * Speed;
        bool isOver = WrapMode == WrapMode.Once && (Speed >= 0 ? Time >= m_length : Time <= 0);
        if (isOver)
        {
            Time = Speed >= 0 ? m_length : 0;
        }
        Sample();
        if (isOver)
        {
            Stop();
        }
        CallEvents(before, Time, isOver);
    }

    private float Wrap(float time) => m_length <= 0 ? 0 : WrapMode switch
    {
        WrapMode.Loop => Maths.Repeat(time, m_length),
        WrapMode.PingPong => m_length - Math.Abs(Maths.Repeat(time, 2 * m_length) - m_length),
        _ => Math.Clamp(time, 0, m_length),
    };

    /// <summary>Calls what lies between two times, once for each round.</summary>
    private void CallEvents(float from, float to, bool isOver)
    {
        if (Clip.Events.Length == 0 || to <= from)
        {
            return;
        }
        float round = WrapMode == WrapMode.Once || m_length <= 0 ? 0 : MathF.Floor(from / m_length) * m_length;
        for (; round <= to; round += m_length)
        {
            foreach (ClipEvent call in Clip.Events)
            {
                float at = round + call.Time;
                if (at >= from && (at < to || (isOver && at <= to)))
                {
                    Call(call);
                }
            }
            if (WrapMode == WrapMode.Once || m_length <= 0)
            {
                return;
            }
        }
    }

    private void Call(ClipEvent call)
    {
        foreach (Component component in m_player.Components)
        {
            if (AuthoredCall.FindMethod(component.GetType(), call.Method) is not null)
            {
                new AuthoredCall(component, call.Method, call.Argument).Invoke<object?>(null);
                return;
            }
        }
        Log.Error($"{m_player} has no method {call.Method}, which clip '{Clip.Name}' calls");
    }
}
