namespace Corvane.Platform;

/// <summary>
/// Sets the pace and the sharpness of the picture. Where they are too much for the machine they go down step by step, and stay there until the program ends or
/// the player chooses anew.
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

    /// <summary>A lower setting is in force, whose own steps begin after the next race.</summary>
    private bool m_isPaused;

    /// <summary>Tells whether something is being loaded or built, whose long frames say nothing of what the machine can draw.</summary>
    public static Func<bool>? IsLoading { get; set; }

    protected override void Awake()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnTrackUnloadingFinished, this);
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

    /// <summary>A window that nobody looks at may be drawn seldom, which says nothing of the machine.</summary>
    protected override void Update()
    {
        if (m_isPaused || m_frameRateSettingIndex == None || !Application.IsFocused || IsLoading?.Invoke() == true)
        {
            (m_frame, m_time) = (0, 0);
            return;
        }
        m_frame++;
        m_time += Time.UnscaledDelta;
        if (m_time < m_frameRateUpdateInterval)
        {
            return;
        }
        TargetFrameRate step = m_supportedFramerates[m_frameRateSettingIndex];
        m_framerateThresholdTimer = m_frame / m_time < Math.Min(step.FramerateThresholdValue, PaceOfDisplay()) ? m_framerateThresholdTimer + m_time : 0;
        (m_frame, m_time) = (0, 0);
        if (m_framerateThresholdTimer > step.FramerateThresholdTime)
        {
            m_framerateThresholdTimer = 0;
            GoDown();
        }
    }

    /// <summary>What a display shows at the least when the machine keeps up with it: some show no more than 30 pictures a second.</summary>
    private static float PaceOfDisplay() => Screen.RefreshRate is > 0 and var rate ? 0.9f * rate : float.MaxValue;

    private void GoDown()
    {
        if (!SetFrameRateToNextSetting())
        {
            m_isPaused = SupportedFeatures.ReduceQualitySetting();
            Quality.WaitsForDisplay &= m_isPaused;
        }
    }

    /// <summary>Takes the next step that belongs to the setting in force; false when there is none.</summary>
    private bool SetFrameRateToNextSetting()
    {
        int next = Array.FindIndex(m_supportedFramerates, m_frameRateSettingIndex + 1, step => step.QualitySetting == SupportedFeatures.GetCurrentLocalSetting());
        if (next < 0)
        {
            return false;
        }
        m_frameRateSettingIndex = next;
        int target = Quality.TargetFrameRate = m_supportedFramerates[next].FramerateTarget;
        Time.FixedStep = target > 0 ? 1000 / target / 1000f : Time.UsualFixedStep;          // whoever sees fewer pictures needs no more steps between them
        Quality.ResolutionScale = m_supportedFramerates[next].ResolutionMultiplier;
        return true;
    }

    /// <summary>Whatever the player chooses begins with its first step.</summary>
    private void OnSettingChanged()
    {
        if (!SupportedFeatures.IsCurrentLocalSettingOverride())
        {
            (m_isPaused, m_frameRateSettingIndex, m_framerateThresholdTimer) = (false, None, 0);
            Quality.WaitsForDisplay = true;
            SetFrameRateToNextSetting();
        }
    }

    private void Event_OnTrackUnloadingFinished()
    {
        if (m_isPaused)
        {
            m_isPaused = false;
            SetFrameRateToNextSetting();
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
