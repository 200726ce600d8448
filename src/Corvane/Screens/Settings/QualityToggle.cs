using Corvane.Localisation;
using Corvane.Platform;
using static Corvane.Platform.SupportedFeatures;

namespace Corvane.Screens.Settings;

/// <summary>Lets the player choose how much work goes into the picture. It follows at once.</summary>
public sealed class QualityToggle : Component
{
    public Bindable<bool> IsUltraQuality { get; } = new();

    public Bindable<bool> IsHighQuality { get; } = new();

    public Bindable<bool> IsMediumQuality { get; } = new();

    public Bindable<bool> IsLowQuality { get; } = new();

    public Bindable<bool> IsAutoQuality { get; } = new();

    public Bindable<bool> IsUltraQualityAvailable { get; } = new();

    public Bindable<bool> IsHighQualityAvailable { get; } = new();

    public Bindable<bool> IsMediumQualityAvailable { get; } = new();

    /// <summary>The name of the player's choice.</summary>
    public Bindable<string> QualityLabel { get; } = new();

    public void UltraQuality() => SetQuality(UserDefinedQualitySetting.Ultra);

    public void HighQuality() => SetQuality(UserDefinedQualitySetting.High);

    public void MediumQuality() => SetQuality(UserDefinedQualitySetting.Medium);

    public void LowQuality() => SetQuality(UserDefinedQualitySetting.Low);

    /// <summary>The game chooses. The next time the page shows what it has found.</summary>
    public void AutoQuality() => SetQuality(UserDefinedQualitySetting.Auto);

    protected override void OnEnable()
    {
        IsUltraQualityAvailable.Value = IsFeatureSupportedForDevice(FeatureType.UltraQualitySetting);
        IsHighQualityAvailable.Value = IsFeatureSupportedForDevice(FeatureType.HighQualitySetting);
        IsMediumQualityAvailable.Value = IsFeatureSupportedForDevice(FeatureType.MediumQualitySetting);
        Mark(GetCurrentLocalSetting());
    }

    private void SetQuality(UserDefinedQualitySetting setting)
    {
        UpdateUserQualitySetting(setting);
        Mark(setting);
    }

    private void Mark(UserDefinedQualitySetting setting)
    {
        IsUltraQuality.Value = setting == UserDefinedQualitySetting.Ultra;
        IsHighQuality.Value = setting == UserDefinedQualitySetting.High;
        IsMediumQuality.Value = setting == UserDefinedQualitySetting.Medium;
        IsLowQuality.Value = setting == UserDefinedQualitySetting.Low;
        IsAutoQuality.Value = setting == UserDefinedQualitySetting.Auto;
        QualityLabel.Value = StringTable.GetString(QualitySettingToLocalisedString(setting));
    }
}
