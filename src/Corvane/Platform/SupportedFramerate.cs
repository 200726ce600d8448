namespace Corvane.Platform;

/// <summary>Takes quality back for this run when races stay too slow, as long as the player leaves the choice to the game.</summary>
public sealed class SupportedFramerate : Component
{
    private readonly float m_framerateThresholdValue = 40;
    private readonly float m_framerateThresholdTime = 5;
    private readonly float m_frameRateUpdateInterval = 1;
    private bool m_isRacing;
    private int m_frame;
    private float m_time;
    private float m_slowTime;

    protected override void Awake()
    {
        QXEventDispatch.RegisterInterest("StartRunning", this);
        QXEventDispatch.RegisterInterest("EndRunning", this);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void Update()
    {
        if (!m_isRacing || !Application.IsFocused || SupportedFeatures.ChosenSetting != SupportedFeatures.UserDefinedQualitySetting.Auto)
        {
            (m_frame, m_time, m_slowTime) = (0, 0, 0);
            return;
        }
        m_frame++;
        m_time += Time.UnscaledDelta;
        if (m_time < m_frameRateUpdateInterval)
        {
            return;
        }
        m_slowTime = m_frame / m_time < m_framerateThresholdValue ? m_slowTime + m_time : 0;
        (m_frame, m_time) = (0, 0);
        if (m_slowTime > m_framerateThresholdTime)
        {
            m_slowTime = 0;
            SupportedFeatures.Instance!.ReduceQualitySetting();
        }
    }

    private void Event_StartRunning() => m_isRacing = true;

    private void Event_EndRunning() => m_isRacing = false;
}
