namespace Corvane.Platform;

/// <summary>What this device can do and is meant to do, by the quality that was chosen.</summary>
public static class SupportedFeatures
{
    private static readonly UserDefinedQualitySetting[] s_presets = [UserDefinedQualitySetting.Low, UserDefinedQualitySetting.Medium, UserDefinedQualitySetting.High];

    public enum UserDefinedQualitySetting { Auto = -1, Low = 0, Medium = 10, High = 20, Ultra = 30 }

    /// <summary>The setting in force.</summary>
    public static UserDefinedQualitySetting GetCurrentLocalSetting() => s_presets[Math.Min(Quality.Presets.IndexOf(Quality.Preset), s_presets.Length - 1)];

    public static bool MeetQualityRequirement(UserDefinedQualitySetting required) => GetCurrentLocalSetting() >= required;

    /// <summary>How many effects may run at once.</summary>
    public static int GetPFXPoolSize() => GetCurrentLocalSetting() switch
    {
        UserDefinedQualitySetting.Low => 20,
        UserDefinedQualitySetting.Medium => 40,
        _ => 80,
    };
}
