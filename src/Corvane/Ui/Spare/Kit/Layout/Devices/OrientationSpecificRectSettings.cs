using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>One number of an element's place, as a scene sets it for some kind of screen.</summary>
public sealed class OrientationSpecificRectSettings
{
    public RectSetting Setting { get; private set; }

    public float SettingValue { get; private set; }
}
