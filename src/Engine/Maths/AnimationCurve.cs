namespace Engine;

/// <summary>A smooth curve through its keys. Before the first and after the last one it keeps their values.</summary>
public sealed class AnimationCurve
{
    private readonly List<Keyframe> m_keys = [];

    public AnimationCurve(params ReadOnlySpan<Keyframe> keys)
    {
        foreach (Keyframe key in keys)
        {
            Add(key);
        }
    }

    public IReadOnlyList<Keyframe> Keys => m_keys;

    /// <summary>The time of the last key, or 0 without keys.</summary>
    public float LastTime => m_keys.Count == 0 ? 0 : m_keys[^1].Time;

    public static AnimationCurve Linear(float startTime, float startValue, float endTime, float endValue)
    {
        float slope = endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
        return new AnimationCurve(new Keyframe(startTime, startValue, slope, slope), new Keyframe(endTime, endValue, slope, slope));
    }

    public static AnimationCurve EaseInOut(float startTime, float startValue, float endTime, float endValue) =>
        new(new Keyframe(startTime, startValue), new Keyframe(endTime, endValue));

    public static AnimationCurve Constant(float value) => new(new Keyframe(0, value));

    /// <summary>Adds a key in its place in time.</summary>
    public void Add(Keyframe key)
    {
        int place = m_keys.FindIndex(other => other.Time > key.Time);
        m_keys.Insert(place < 0 ? m_keys.Count : place, key);
    }

    public float Evaluate(float time)
    {
        if (m_keys.Count == 0)
        {
            return 0;
        }
        if (time <= m_keys[0].Time)
        {
            return m_keys[0].Value;
        }
        if (!(time < m_keys[^1].Time))
        {
            return m_keys[^1].Value;
        }
        int next = 1;
        while (m_keys[next].Time <= time)
        {
            next++;
        }
        return Between(m_keys[next - 1], m_keys[next], time);
    }

    private static float Between(Keyframe a, Keyframe b, float time)
    {
        if (float.IsInfinity(a.OutTangent) || float.IsInfinity(b.InTangent))
        {
            return a.Value;
        }
        float span = b.Time - a.Time, t = (time - a.Time) / span, t2 = t * t, t3 = t2 * t;
        return (((2 * t3) - (3 * t2) + 1) * a.Value) + ((t3 - (2 * t2) + t) * a.OutTangent * span)
            + (((-2 * t3) + (3 * t2)) * b.Value) + ((t3 - t2) * b.InTangent * span);
    }
}
