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

    /// <summary>The game chooses, and takes less where the machine falls behind.</summary>
    public void AutoQuality() => SetQuality(UserDefinedQualitySetting.Auto);

    protected override void OnEnable()
    {
        IsUltraQualityAvailable.Value = IsFeatureSupportedForDevice(FeatureType.UltraQualitySetting);
        IsHighQualityAvailable.Value = IsFeatureSupportedForDevice(FeatureType.HighQualitySetting);
        IsMediumQualityAvailable.Value = IsFeatureSupportedForDevice(FeatureType.MediumQualitySetting);
        Mark();
    }

    private void SetQuality(UserDefinedQualitySetting setting)
    {
        UpdateUserQualitySetting(setting);
        Mark();
    }

    private void Mark()
    {
        IsUltraQuality.Value = ChosenSetting == UserDefinedQualitySetting.Ultra;
        IsHighQuality.Value = ChosenSetting == UserDefinedQualitySetting.High;
        IsMediumQuality.Value = ChosenSetting == UserDefinedQualitySetting.Medium;
        IsLowQuality.Value = ChosenSetting == UserDefinedQualitySetting.Low;
        IsAutoQuality.Value = ChosenSetting == UserDefinedQualitySetting.Auto;
        QualityLabel.Value = StringTable.GetString(GetLabel(ChosenSetting));
    }
}
