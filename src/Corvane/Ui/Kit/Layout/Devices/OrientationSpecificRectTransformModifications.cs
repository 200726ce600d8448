using Corvane.Platform;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Places an element differently for each way of holding the screen. What one way leaves open stays as the other one set it.</summary>
public class OrientationSpecificRectTransformModifications : Component
{
    private readonly RectTransformModifier? m_rectTransformModifier;
    private readonly RectSettingValue[] m_landscapeSettings = [];
    private readonly RectSettingValue[] m_portraitSettings = [];

    public void InitialiseAndSetValues()
    {
        bool isUpright = ScreenManager.Instance.OrNull()?.Orientation == UIOrientation.Portrait;
        Apply(isUpright ? m_portraitSettings : m_landscapeSettings);
        ApplyMore(isUpright);
    }

    protected override void OnEnable()
    {
        if (ScreenManager.Instance.OrNull() is { } screen)
        {
            screen.OnOrientationChange += InitialiseAndSetValues;
        }
        InitialiseAndSetValues();
    }

    protected override void OnDisable()
    {
        if (ScreenManager.Instance.OrNull() is { } screen)
        {
            screen.OnOrientationChange -= InitialiseAndSetValues;
        }
    }

    /// <summary>Comes after the settings that count on every device, and wins over them.</summary>
    protected virtual void ApplyMore(bool isUpright) { }

    protected void Apply(RectSettingValue[] settings)
    {
        if ((m_rectTransformModifier.OrNull() ?? GetComponent<RectTransformModifier>()) is { } element)
        {
            Array.ForEach(settings, setting => element[setting.Setting] = setting.SettingValue);
        }
    }
}
