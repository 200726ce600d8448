namespace Quillon;

/// <summary>A clock that runs along a curve.</summary>
public abstract class CurveRunnerBase
{
    private float m_currentTime;
    private float m_previousTime;

    /// <summary>The end was passed in the last step.</summary>
    public bool FinishedThisFrame { get; set; }

    public bool Finished => m_currentTime >= GetDuration();

    /// <summary>How far it has come: 1 at the end, and on.</summary>
    public float Progress => m_currentTime / GetDuration();

    protected abstract float ValueAtRest { get; }

    public float GetTime() => m_currentTime;

    public float GetPreviousTime() => m_previousTime;

    public abstract float GetDuration();

    public void Reset(float startTime) => (m_currentTime, m_previousTime, FinishedThisFrame) = (startTime, startTime, false);

    /// <summary>Goes on by the time of this frame, and does not look whether that passes the end.</summary>
    public void Update() => (m_previousTime, m_currentTime) = (m_currentTime, m_currentTime + Engine.Time.Delta);

    public void Update(float deltaTime)
    {
        (m_previousTime, m_currentTime) = (m_currentTime, m_currentTime + deltaTime);
        FinishedThisFrame = m_previousTime < GetDuration() && m_currentTime >= GetDuration();
    }

    /// <summary>Goes on backwards from the mirrored place.</summary>
    public void Invert() => (m_currentTime, m_previousTime) = (GetDuration() - m_currentTime, GetDuration() - m_previousTime);

    public float Evaluate() => ValueAt(m_currentTime);

    /// <summary>The mean of both ends of the last step; before the first one, the value of a curve that is over.</summary>
    public float EvaluateUsingPreviousTime() => m_currentTime == m_previousTime ? ValueAtRest : (ValueAt(m_currentTime) + ValueAt(m_previousTime)) / 2;

    protected abstract float ValueAt(float time);
}
