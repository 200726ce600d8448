using Tarvo.Enums;

namespace Corvane.Platform;

/// <summary>Knows what this device can show, and at which level: the best that it is made for, or the player's own, or a lower one where it falls behind.</summary>
public sealed class SupportedFeatures : ComponentSingleton<SupportedFeatures>
{
    private const string SaveKey = "UserDefinedQualitySetting";

    private readonly Feature[] m_features = [];
    private readonly QualityParameters m_mobileUltra = new();
    private readonly QualityParameters m_mobileHi = new();
    private readonly QualityParameters m_mobileMed = new();
    private readonly QualityParameters m_mobileLow = new();
    private readonly HashSet<FeatureType> m_supportedFeatures = [];

    private UserDefinedQualitySetting m_currentSetting = UserDefinedQualitySetting.Auto;
    private UserDefinedQualitySetting m_autoSetting = UserDefinedQualitySetting.High;
    private UserDefinedQualitySetting m_overrideSetting = UserDefinedQualitySetting.Auto;

    public enum FeatureType
    {
        HiResTextures, LowEndParticles, HighEndParticles, MediumQualitySetting, HighQualitySetting, UltraQualitySetting, MediumDetailTracks, HighDetailTracks, HDTextureUI, iPhoneXNotch, LowEndBlur,
    }

    public enum UserDefinedQualitySetting { Auto = -1, Low = 0, Medium = 10, High = 20, Ultra = 30 }

    /// <summary>Comes after another setting took force.</summary>
    public FastAction? OnSettingChanged { get; set; }

    /// <summary>The setting in force.</summary>
    public static UserDefinedQualitySetting GetCurrentLocalSetting() => Instance.OrNull()?.GetCurrentSetting() ?? UserDefinedQualitySetting.High;

    /// <summary>Whether the setting in force is not the player's.</summary>
    public static bool IsCurrentLocalSettingOverride() => Instance is { m_overrideSetting: not UserDefinedQualitySetting.Auto };

    public static bool MeetQualityRequirement(UserDefinedQualitySetting required) => GetCurrentLocalSetting() >= required;

    /// <summary>Whether a feature is on: this device can show it, and does not spare it because it falls behind.</summary>
    public static bool IsFeatureSupported(FeatureType type) => IsFeatureSupportedForDevice(type) && Instance!.m_overrideSetting switch
    {
        UserDefinedQualitySetting.Low => IsCheap(type),
        UserDefinedQualitySetting.Medium => IsCheap(type) || type is FeatureType.MediumQualitySetting or FeatureType.MediumDetailTracks,
        UserDefinedQualitySetting.High => type != FeatureType.UltraQualitySetting,
        _ => true,
    };

    public static bool IsFeatureSupportedForDevice(FeatureType type) => Instance.OrNull()?.m_supportedFeatures.Contains(type) == true;

    /// <summary>How many rings may be seen at once.</summary>
    public static int GetMaximumRenderedRings() => GetQualityParameters().MaximumRenderedRings;

    /// <summary>How many effects may run at once.</summary>
    public static int GetPFXPoolSize() => GetQualityParameters().PfxPoolSize;

    public static QualityParameters GetQualityParameters() => Instance is not { } features ? new QualityParameters() : features.ParametersOf(
        IsFeatureSupported(FeatureType.UltraQualitySetting) ? UserDefinedQualitySetting.Ultra
        : IsFeatureSupported(FeatureType.HighQualitySetting) ? UserDefinedQualitySetting.High
        : IsFeatureSupported(FeatureType.MediumQualitySetting) ? UserDefinedQualitySetting.Medium
        : UserDefinedQualitySetting.Low);

    /// <summary>What the player calls a setting.</summary>
    public static Strings QualitySettingToLocalisedString(UserDefinedQualitySetting setting) => setting switch
    {
        UserDefinedQualitySetting.Low => Strings.LABEL_SETTINGS_LOW_QUALITY,
        UserDefinedQualitySetting.Medium => Strings.LABEL_SETTINGS_MEDIUM_QUALITY,
        UserDefinedQualitySetting.High => Strings.LABEL_SETTINGS_HIGH_QUALITY,
        UserDefinedQualitySetting.Ultra => Strings.LABEL_SETTINGS_ULTRA_QUALITY,
        _ => Strings.LABEL_SETTINGS_AUTO_QUALITY,
    };

    /// <summary>Puts a setting into force: the player's choice, which is kept, or one for this run alone. Auto is the best that this device is made for.</summary>
    public static void UpdateUserQualitySetting(UserDefinedQualitySetting setting, bool isOverride = false)
    {
        SupportedFeatures features = Instance!;
        features.m_overrideSetting = isOverride ? setting : UserDefinedQualitySetting.Auto;
        if (!isOverride)
        {
            features.m_currentSetting = setting == UserDefinedQualitySetting.Auto ? features.m_autoSetting : setting;
            QXPropertyStore.SaveDelayed();
        }
        features.Apply();
    }

    /// <summary>Goes one level down for this run; false at the lowest one.</summary>
    public static bool ReduceQualitySetting()
    {
        UserDefinedQualitySetting now = GetCurrentLocalSetting();
        if (now <= UserDefinedQualitySetting.Low)
        {
            return false;
        }
        UpdateUserQualitySetting(now - (UserDefinedQualitySetting.Medium - UserDefinedQualitySetting.Low), isOverride: true);
        return true;
    }

    public UserDefinedQualitySetting GetCurrentSetting() => m_overrideSetting != UserDefinedQualitySetting.Auto ? m_overrideSetting : m_currentSetting;

    /// <summary>The best that this device is made for.</summary>
    public UserDefinedQualitySetting GetHighestQuality() => m_supportedFeatures.Contains(FeatureType.UltraQualitySetting) ? UserDefinedQualitySetting.Ultra
        : m_supportedFeatures.Contains(FeatureType.HighQualitySetting) ? UserDefinedQualitySetting.High
        : m_supportedFeatures.Contains(FeatureType.MediumQualitySetting) ? UserDefinedQualitySetting.Medium
        : UserDefinedQualitySetting.Low;

    protected override void Awake()
    {
        base.Awake();
        SupportedDevices.Type device = SupportedDevices.getCurrentDeviceType();
        m_supportedFeatures.UnionWith(m_features.Where(feature => feature.SupportedDevices.Contains(device)).Select(feature => feature.FeatureType));
        m_currentSetting = m_autoSetting = GetHighestQuality();
        Apply();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    protected override void OnDestroy()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
    }

    private static bool IsCheap(FeatureType type) => type is FeatureType.LowEndParticles or FeatureType.iPhoneXNotch or FeatureType.LowEndBlur;

    private QualityParameters ParametersOf(UserDefinedQualitySetting setting) => setting switch
    {
        UserDefinedQualitySetting.Ultra => m_mobileUltra,
        UserDefinedQualitySetting.High => m_mobileHi,
        UserDefinedQualitySetting.Medium => m_mobileMed,
        _ => m_mobileLow,
    };

    private void Apply()
    {
        QualityParameters chosen = ParametersOf(GetCurrentSetting());
        Quality.Select(Quality.Presets.FindIndex(one => one.Name == chosen.EnginePreset));
        Quality.ShadowFade = (chosen.ShadowFadeDistance, chosen.ShadowFadeRange);
        OnSettingChanged.Invoke();
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        var saved = (UserDefinedQualitySetting)properties.AsInt(SaveKey, (int)UserDefinedQualitySetting.Auto);
        m_currentSetting = saved != UserDefinedQualitySetting.Auto && Enum.IsDefined(saved) ? saved : m_autoSetting;
        Apply();
    }

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(SaveKey, (int)m_currentSetting);

    /// <summary>Something that only some devices can show.</summary>
    public sealed class Feature
    {
        public FeatureType FeatureType { get; private set; } = FeatureType.LowEndParticles;

        public SupportedDevices.Type[] SupportedDevices { get; private set; } = Enum.GetValues<SupportedDevices.Type>();
    }

    /// <summary>What a setting means for the picture.</summary>
    public sealed class QualityParameters
    {
        /// <summary>The engine's name for how many details are drawn.</summary>
        public string EnginePreset { get; private set; } = "High";

        /// <summary>Metres from the eye at which shadows of moving things begin to fade, and how many later they are gone.</summary>
        public float ShadowFadeDistance { get; private set; } = 30;

        public float ShadowFadeRange { get; private set; } = 30;

        public int MaximumRenderedRings { get; private set; } = 100;

        public int PfxPoolSize { get; private set; } = 20;
    }
}
