namespace Corvane.Platform;

/// <summary>
/// Holds the quality that the player chose, and says what the game shows in it. The picture itself follows the performance profile that belongs to it.
/// </summary>
public sealed class SupportedFeatures : ComponentSingleton<SupportedFeatures>
{
    private const string SaveKey = "UserDefinedQualitySetting";

    /// <summary>The best that there is a profile for.</summary>
    private const UserDefinedQualitySetting AutoSetting = UserDefinedQualitySetting.High;

    private UserDefinedQualitySetting m_currentSetting = UserDefinedQualitySetting.Auto;
    private UserDefinedQualitySetting m_overrideSetting = UserDefinedQualitySetting.Auto;

    public enum FeatureType
    {
        HiResTextures, LowEndParticles, HighEndParticles, MediumQualitySetting, HighQualitySetting, UltraQualitySetting, MediumDetailTracks, HighDetailTracks, HDTextureUI, iPhoneXNotch, LowEndBlur,
    }

    public enum UserDefinedQualitySetting { Auto = -1, Low = 0, Medium = 10, High = 20, Ultra = 30 }

    /// <summary>What the player chose, be it to leave the choice to the game.</summary>
    public static UserDefinedQualitySetting ChosenSetting => Instance.OrNull()?.m_currentSetting ?? UserDefinedQualitySetting.Auto;

    /// <summary>The setting in force.</summary>
    public static UserDefinedQualitySetting GetCurrentLocalSetting() => Instance is not { } features ? AutoSetting
        : features.m_overrideSetting != UserDefinedQualitySetting.Auto ? features.m_overrideSetting
        : features.m_currentSetting != UserDefinedQualitySetting.Auto ? features.m_currentSetting
        : AutoSetting;

    public static bool MeetQualityRequirement(UserDefinedQualitySetting required) => GetCurrentLocalSetting() >= required;

    /// <summary>Whether a feature is on at the setting in force.</summary>
    public static bool IsFeatureSupported(FeatureType type) => type switch
    {
        FeatureType.iPhoneXNotch or FeatureType.UltraQualitySetting => false,
        FeatureType.HighEndParticles or FeatureType.HighDetailTracks => MeetQualityRequirement(UserDefinedQualitySetting.High),
        FeatureType.MediumDetailTracks => MeetQualityRequirement(UserDefinedQualitySetting.Medium),
        _ => true,
    };

    /// <summary>How many rings may be seen at once.</summary>
    public static int GetMaximumRenderedRings() => GetCurrentLocalSetting() switch
    {
        UserDefinedQualitySetting.Low => 32,
        UserDefinedQualitySetting.Medium => 48,
        _ => 64,
    };

    /// <summary>How many effects may run at once.</summary>
    public static int GetPFXPoolSize() => GetCurrentLocalSetting() switch
    {
        UserDefinedQualitySetting.Low => 20,
        UserDefinedQualitySetting.Medium => 40,
        _ => 80,
    };

    /// <summary>Puts a setting into force: the player's choice, which is kept, or one for this run alone.</summary>
    public void UpdateUserQualitySetting(UserDefinedQualitySetting setting, bool isOverride = false)
    {
        m_overrideSetting = isOverride ? setting : UserDefinedQualitySetting.Auto;
        if (!isOverride)
        {
            m_currentSetting = setting;
            QXPropertyStore.SaveDelayed();
        }
        Apply();
    }

    /// <summary>Goes one level down for this run; false at the lowest one.</summary>
    public bool ReduceQualitySetting()
    {
        UserDefinedQualitySetting now = GetCurrentLocalSetting();
        if (now == UserDefinedQualitySetting.Low)
        {
            return false;
        }
        UpdateUserQualitySetting(now == UserDefinedQualitySetting.Medium ? UserDefinedQualitySetting.Low : UserDefinedQualitySetting.Medium, isOverride: true);
        return true;
    }

    protected override void Awake()
    {
        base.Awake();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    protected override void OnDestroy()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
    }

    private static void Apply() => ProcessManager.GetSystemSafe<ScalablePerformance>().OrNull()?.SetPerformanceProfile(GetCurrentLocalSetting() switch
    {
        UserDefinedQualitySetting.Low => "performance_low",
        UserDefinedQualitySetting.Medium => "performance_medium",
        _ => "performance_high",
    });

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        var saved = (UserDefinedQualitySetting)properties.AsInt(SaveKey, (int)UserDefinedQualitySetting.Auto);
        m_currentSetting = Enum.IsDefined(saved) ? saved : UserDefinedQualitySetting.Auto;
        Apply();
    }

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(SaveKey, (int)m_currentSetting);
}
