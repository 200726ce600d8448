using System.Collections;

namespace Quillon;

/// <summary>Steps that go on while a condition holds, and give up after some time.</summary>
public sealed class RoutineLoopWrapper : IEnumerator
{
    private readonly Func<float> m_timeUpdate;
    private readonly Func<bool> m_loopCondition;
    private readonly Action? m_timeoutCallback;
    private readonly float m_timeoutSeconds;
    private float m_timerSeconds;

    /// <param name="loopCondition">The steps go on while this is true.</param>
    /// <param name="timeoutSeconds">They end after so many seconds at the latest.</param>
    /// <param name="updateType">The kind of time that counts.</param>
    /// <param name="timeoutCallback">Comes when they end for that reason.</param>
    /// <param name="startCallback">Comes now.</param>
    public RoutineLoopWrapper(Func<bool> loopCondition, float timeoutSeconds, UpdateType updateType = UpdateType.Delta, Action? timeoutCallback = null, Action? startCallback = null)
    {
        (m_loopCondition, m_timeoutCallback, m_timeoutSeconds, m_timerSeconds) = (loopCondition, timeoutCallback, timeoutSeconds, timeoutSeconds);
        m_timeUpdate = updateType switch
        {
            UpdateType.Delta => static () => Engine.Time.Delta,
            UpdateType.UnscaledDelta => static () => Engine.Time.UnscaledDelta,
            UpdateType.FixedDelta => static () => Engine.Time.FixedStep * Engine.Time.Scale,
            UpdateType.FixedUnscaledDelta => static () => Engine.Time.FixedStep,
            _ => throw new ArgumentOutOfRangeException(nameof(updateType), updateType, "Provided TimeType is not handled."),
        };
        startCallback?.Invoke();
    }

    public enum UpdateType { Delta, UnscaledDelta, FixedDelta, FixedUnscaledDelta }

    /// <summary>Always null, so that each frame takes one step.</summary>
    public object? Current => null;

    public bool MoveNext()
    {
        if (m_timerSeconds <= 0)
        {
            m_timeoutCallback?.Invoke();
            return false;
        }
        m_timerSeconds -= m_timeUpdate();
        return m_loopCondition();
    }

    public void Reset() => m_timerSeconds = m_timeoutSeconds;
}
