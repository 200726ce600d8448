namespace Corvane.Platform;

/// <summary>What this device can do and is meant to do, by the quality that was chosen.</summary>
public static class SupportedFeatures
{
    private static readonly UserDefinedQualitySetting[] s_presets = [UserDefinedQualitySetting.Low, UserDefinedQualitySetting.Medium, UserDefinedQualitySetting.High];

    public enum FeatureType
    {
        HiResTextures, LowEndParticles, HighEndParticles, MediumQualitySetting, HighQualitySetting, UltraQualitySetting, MediumDetailTracks, HighDetailTracks, HDTextureUI, iPhoneXNotch, LowEndBlur,
    }

    public enum UserDefinedQualitySetting { Auto = -1, Low = 0, Medium = 10, High = 20, Ultra = 30 }

    /// <summary>The setting in force.</summary>
    public static UserDefinedQualitySetting GetCurrentLocalSetting() => s_presets[Math.Min(Quality.Presets.IndexOf(Quality.Preset), s_presets.Length - 1)];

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
}
