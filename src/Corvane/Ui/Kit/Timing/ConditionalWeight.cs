namespace Corvane.Ui.Kit;

/// <summary>Turns a yes or no into a weight that changes smoothly. One owner at a time tells it; everybody may read it.</summary>
public sealed class ConditionalWeight : DataAsset
{
    private readonly bool m_invert;
    private readonly AnimationCurve? m_transitionCurve;
    private readonly bool m_transitionUnscaled;
    private object? m_owner;
    private bool m_condition;
    private double m_conditionTime;
    private float m_transitionTime;

    public void RegisterOwner(object owner) => m_owner = m_owner.OrNull() ?? owner;

    public void UnregisterOwner(object owner) => m_owner = ReferenceEquals(m_owner, owner) ? null : m_owner;

    public void SetData(object owner, bool condition)
    {
        if (m_owner.OrNull() is { } other && !ReferenceEquals(other, owner))
        {
            return;
        }
        (float start, float end) = m_transitionCurve is { Keys.Count: > 0 } curve ? (curve.Keys[0].Time, curve.LastTime) : (0, 0);
        m_transitionTime = Math.Clamp(m_transitionTime + GetElapsedTime(), start, end);
        (m_condition, m_conditionTime) = (condition, GetCurrentTime());
    }

    public bool GetCondition() => m_condition != m_invert;

    /// <summary>From 0 to 1; a curve with a single key gives its value as it is.</summary>
    public float GetWeight() => m_transitionCurve?.Keys.Count switch
    {
        null or 0 => GetCondition() ? 1 : 0,
        1 => m_transitionCurve.Keys[0].Value,
        _ => Maths.Clamp01(m_transitionCurve.Evaluate(m_transitionTime + GetElapsedTime())),
    };

    private double GetCurrentTime() => m_transitionUnscaled ? Time.UnscaledNow : Time.Now;

    /// <summary>Time runs backwards on the curve while the condition does not hold.</summary>
    private float GetElapsedTime() => (float)(GetCurrentTime() - m_conditionTime) * (GetCondition() ? 1 : -1);
}
