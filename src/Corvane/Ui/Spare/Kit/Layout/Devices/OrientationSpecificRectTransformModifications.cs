using Corvane.Platform;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Places an element differently for each way of holding the screen. What one way leaves open stays as the other one set it.</summary>
public class OrientationSpecificRectTransformModifications : OrientationSpecific
{
    private readonly RectTransformModifier? m_rectTransformModifier;
    private readonly OrientationSpecificRectSettings[] m_landscapeSettings = [];
    private readonly OrientationSpecificRectSettings[] m_portraitSettings = [];

    protected override void Evaluate(ScreenManager screen) => Apply(screen.Orientation == UIOrientation.Landscape ? m_landscapeSettings : m_portraitSettings);

    protected void Apply(OrientationSpecificRectSettings[] settings)
    {
        if ((m_rectTransformModifier.OrNull() ?? GetComponent<RectTransformModifier>()) is { } element)
        {
            Array.ForEach(settings, setting => element[setting.Setting] = setting.SettingValue);
        }
    }
}
