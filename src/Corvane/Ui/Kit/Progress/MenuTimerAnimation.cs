namespace Corvane.Ui.Kit;

/// <summary>Turns the hands of a small clock.</summary>
public sealed class MenuTimerAnimation : Component
{
    private readonly RectTransform? m_minuteHand;
    private readonly RectTransform? m_hourHand;

    /// <summary>Seconds for a round of the hour hand; the other one goes round twelve times.</summary>
    private readonly float m_cycleDurationSeconds = 30;
    private readonly bool m_clockwise = true;
    private readonly bool m_playOnEnable = true;
    private Routine? m_animation;

    public void StartTimer()
    {
        StopRoutine(m_animation);
        m_animation = StartRoutine(CurveSteps.Repeat(() => m_cycleDurationSeconds, Show, static () => true));
    }

    public void StopTimer() => StopRoutine(m_animation);

    protected override void OnEnable()
    {
        if (m_playOnEnable)
        {
            StartTimer();
        }
    }

    protected override void OnDisable() => StopTimer();

    private void Show(float share)
    {
        float angle = (m_clockwise ? -360 : 360) * share;
        Turn(m_hourHand, angle);
        Turn(m_minuteHand, 12 * angle);
    }

    private static void Turn(RectTransform? hand, float angle)
    {
        if (hand.OrNull() is { } turned)
        {
            turned.LocalEulerAngles = new Vector3(0, 0, angle % 360);
        }
    }
}
