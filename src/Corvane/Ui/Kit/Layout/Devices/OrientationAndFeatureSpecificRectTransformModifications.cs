using Corvane.Platform;

namespace Corvane.Ui.Kit;

/// <summary>The same with further settings for devices that have something, such as a notch.</summary>
public sealed class OrientationAndFeatureSpecificRectTransformModifications : OrientationSpecificRectTransformModifications
{
    private readonly SupportedFeatures.FeatureType m_requiredFeature = SupportedFeatures.FeatureType.iPhoneXNotch;
    private readonly RectSettingValue[] m_portraitNotchSettings = [];
    private readonly RectSettingValue[] m_landscapeLeftNotchSettings = [];

    protected override void ApplyMore(bool isUpright)
    {
        if (SupportedFeatures.IsFeatureSupported(m_requiredFeature))
        {
            Apply(isUpright ? m_portraitNotchSettings : m_landscapeLeftNotchSettings);
        }
    }
}
