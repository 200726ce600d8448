namespace Corvane.Platform;

/// <summary>
/// Sets the pace and the sharpness of the picture. Where races are too slow for the machine it goes down step by step, as long as the player leaves the
/// choice to the game. The next race begins with what the last one came down to; outside of races nothing is spared.
/// </summary>
public sealed class SupportedFramerate : Component
{
    private const int None = -1;

    private readonly TargetFrameRate[] m_supportedFramerates = [];
    private readonly float m_frameRateUpdateInterval = 1;

    private int m_frameRateSettingIndex = None;
    private int m_frame;
    private float m_time;
    private float m_framerateThresholdTimer;
    private bool m_isRacing;

    /// <summary>A lower setting is in force, whose own steps begin with the next race.</summary>
    private bool m_isReduced;

    /// <summary>What races have come down to in this run; null as long as they are as the player wants them.</summary>
    private (SupportedFeatures.UserDefinedQualitySetting Setting, int Step)? m_raceSetting;

    protected override void Awake()
    {
        QXEventDispatch.RegisterInterest("OnGameSceneLoadingFinished", this);
        QXEventDispatch.RegisterInterest("StartRunning", this);
        QXEventDispatch.RegisterInterest("EndRunning", this);
        QXEventDispatch.RegisterInterest("OnTrackUnloadingFinished", this);
        SupportedFeatures.Instance!.OnSettingChanged += OnSettingChanged;
        OnSettingChanged();
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        if (SupportedFeatures.Instance is { } features)
        {
            features.OnSettingChanged -= OnSettingChanged;
        }
    }

    protected override void Update()
    {
        if (!m_isRacing || m_isReduced || m_frameRateSettingIndex == None || !Application.IsFocused || SupportedFeatures.ChosenSetting != SupportedFeatures.UserDefinedQualitySetting.Auto)
        {
            (m_frame, m_time, m_framerateThresholdTimer) = (0, 0, 0);
            return;
        }
        m_frame++;
        m_time += Time.UnscaledDelta;
        if (m_time < m_frameRateUpdateInterval)
        {
            return;
        }
        TargetFrameRate step = m_supportedFramerates[m_frameRateSettingIndex];
        m_framerateThresholdTimer = m_frame / m_time < step.FramerateThresholdValue ? m_framerateThresholdTimer + m_time : 0;
        (m_frame, m_time) = (0, 0);
        if (m_framerateThresholdTimer > step.FramerateThresholdTime)
        {
            m_framerateThresholdTimer = 0;
            GoDown();
        }
    }

    private void GoDown()
    {
        if (!SetFrameRateToNextSetting())
        {
            m_isReduced = SupportedFeatures.ReduceQualitySetting();
            Quality.WaitsForDisplay &= m_isReduced;
        }
    }

    /// <summary>Takes the next step that belongs to the setting in force; false when there is none.</summary>
    private bool SetFrameRateToNextSetting()
    {
        int next = Array.FindIndex(m_supportedFramerates, m_frameRateSettingIndex + 1, step => step.QualitySetting == SupportedFeatures.GetCurrentLocalSetting());
        if (next >= 0)
        {
            SetFrameRate(next);
        }
        return next >= 0;
    }

    private void SetFrameRate(int step)
    {
        m_frameRateSettingIndex = step;
        Quality.TargetFrameRate = m_supportedFramerates[step].FramerateTarget;
        Quality.ResolutionScale = m_supportedFramerates[step].ResolutionMultiplier;
    }

    /// <summary>Whatever the player chooses begins with its first step.</summary>
    private void OnSettingChanged()
    {
        if (!SupportedFeatures.IsCurrentLocalSettingOverride())
        {
            (m_raceSetting, m_isReduced, m_frameRateSettingIndex) = (null, false, None);
            Quality.WaitsForDisplay = true;
            SetFrameRateToNextSetting();
        }
    }

    private void Event_OnGameSceneLoadingFinished()
    {
        if (m_raceSetting is { } lowered)
        {
            SupportedFeatures.UpdateUserQualitySetting(lowered.Setting, isOverride: true);
            SetFrameRate(lowered.Step);
        }
    }

    private void Event_StartRunning() => m_isRacing = true;

    private void Event_EndRunning() => m_isRacing = false;

    private void Event_OnTrackUnloadingFinished()
    {
        if (m_isReduced)
        {
            SetFrameRateToNextSetting();
        }
        (SupportedFeatures.UserDefinedQualitySetting, int) reached = (SupportedFeatures.GetCurrentLocalSetting(), m_frameRateSettingIndex);
        SupportedFeatures.Instance!.EndOverride();
        if (m_frameRateSettingIndex != reached.Item2)
        {
            m_raceSetting = reached;
        }
    }

    /// <summary>A step on the way down.</summary>
    public sealed class TargetFrameRate
    {
        /// <summary>The setting that the step belongs to.</summary>
        public SupportedFeatures.UserDefinedQualitySetting QualitySetting { get; private set; }

        /// <summary>Pictures a second, or 0 for as many as the display shows.</summary>
        public int FramerateTarget { get; private set; }

        /// <summary>Width and height of the world's picture, as a share of the window's.</summary>
        public float ResolutionMultiplier { get; private set; } = 1;

        /// <summary>Fewer pictures a second than these are too few.</summary>
        public int FramerateThresholdValue { get; private set; }

        /// <summary>For so many seconds they may be too few.</summary>
        public float FramerateThresholdTime { get; private set; }
    }
}
