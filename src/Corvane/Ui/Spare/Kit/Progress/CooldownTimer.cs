namespace Corvane.Ui.Kit;

/// <summary>Lets a bar run empty while something cannot be used again.</summary>
public sealed class CooldownTimer : Component
{
    private readonly GenericProgressBar? m_progressBar;
    private Routine? m_cooldown;

    /// <summary>Begins with a full bar, also if one is running.</summary>
    public void Activate(float duration)
    {
        if (m_progressBar.OrNull() is { } bar)
        {
            StopRoutine(m_cooldown);
            bar.SetActive(true);
            bar.SetFill(1);
            m_cooldown = StartRoutine(CurveSteps.Run(duration, time => bar.SetFill(duration - time, duration), Deactivate, isGameTime: true));
        }
    }

    public void Deactivate()
    {
        StopRoutine(m_cooldown);
        m_progressBar.OrNull()?.SetActive(false);
    }
}
