using Corvane.Platform;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Moves and resizes an element by some units once, if the window is as narrow as a tablet.</summary>
public sealed class iPadSpecificRectTransformModifications : Component
{
    private readonly RectTransformModifier? m_rectTransformModifier;
    private readonly OrientationSpecificRectSettings[] m_relativeModifications = [];

    protected override void Awake()
    {
        if (SupportedDevices.IsRatioIpad() && (m_rectTransformModifier.OrNull() ?? GetComponent<RectTransformModifier>()) is { } element)
        {
            Array.ForEach(m_relativeModifications, setting => element[setting.Setting] += setting.SettingValue);
        }
    }
}
