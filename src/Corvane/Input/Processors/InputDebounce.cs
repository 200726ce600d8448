namespace Corvane.Input.Processors;

/// <summary>Tells whether an input has stayed beyond a threshold, on the same side, for some time.</summary>
public sealed class InputDebounce
{
    private readonly float m_threshold;
    private readonly float m_timeMax;
    private float m_time;
    private bool m_ignoreInitialInput;
    private bool m_timeExceedContinuous;

    public InputDebounce(float threshold, float time, float initialInput)
    {
        (m_threshold, m_timeMax) = (threshold, time);
        SetInput(initialInput);
    }

    public float Input { get; private set; }

    /// <summary>True in the update in which the time is reached, or as long as the input stays, as <see cref="Reset"/> was told.</summary>
    public bool TimeExceeded { get; private set; }

    public bool ThresholdExceeded { get; private set; }

    public bool DirectionMaintained { get; private set; }

    public bool TimeExceededContinuous => m_time > m_timeMax;

    /// <param name="ignoreInitialInput">The next input counts as held for the whole time already.</param>
    public void Reset(bool ignoreInitialInput, bool timeExceedContinuous)
    {
        (Input, m_time) = (0, 0);
        TimeExceeded = ThresholdExceeded = DirectionMaintained = false;
        (m_ignoreInitialInput, m_timeExceedContinuous) = (ignoreInitialInput, timeExceedContinuous);
    }

    /// <summary>Takes an input without letting time pass.</summary>
    public void SetInput(float input) => (Input, ThresholdExceeded) = (input, Math.Abs(input) > m_threshold);

    public void Update(float input, float deltaTime)
    {
        (float previous, bool exceededBefore) = (Input, ThresholdExceeded);
        SetInput(input);
        if (m_ignoreInitialInput)
        {
            m_ignoreInitialInput = false;
            m_time = m_timeMax;
            (previous, exceededBefore) = (input, ThresholdExceeded);
        }
        DirectionMaintained = ThresholdExceeded && exceededBefore && Math.Sign(previous) == Math.Sign(input);
        if (!DirectionMaintained)
        {
            (m_time, TimeExceeded) = (0, false);
            return;
        }
        bool reachedBefore = m_time >= m_timeMax;
        m_time += deltaTime;
        TimeExceeded = m_time >= m_timeMax && (m_timeExceedContinuous || !reachedBefore);
    }
}
