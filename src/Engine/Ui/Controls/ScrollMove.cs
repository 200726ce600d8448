namespace Engine;

/// <summary>A scroll view's way to a place in a given time. By default it slows down towards the end.</summary>
internal sealed class ScrollMove(Vector2 from, Vector2 to, float seconds, Func<float, float>? ease = null)
{
    private Vector2 m_from = from;
    private Vector2 m_to = to;
    private float m_time;

    public float Seconds => seconds;

    /// <summary>Hears the share of the time after each step.</summary>
    public Action<float>? OnProgress { get; init; }

    public Action? OnDone { get; init; }

    public Vector2 Place => Share >= 1 ? m_to : Vector2.Lerp(m_from, m_to, ease?.Invoke(Share) ?? SlowDown(Share));

    private float Share => seconds > 0 ? Math.Min(1, m_time / seconds) : 1;

    /// <summary>Goes on, and tells whether the way is done.</summary>
    public bool Advance(float time)
    {
        m_time += time;
        return Share >= 1;
    }

    public void Report(bool hasArrived)
    {
        OnProgress?.Invoke(Share);
        if (hasArrived)
        {
            OnDone?.Invoke();
        }
    }

    public void Shift(Vector2 way) => (m_from, m_to) = (m_from + way, m_to + way);

    private static float SlowDown(float share) => 1 - ((1 - share) * (1 - share) * (1 - share));
}
