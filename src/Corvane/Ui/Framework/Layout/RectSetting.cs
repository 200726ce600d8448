namespace Corvane.Ui.Framework;

/// <summary>The numbers that say where an element is and how large.</summary>
public enum RectSetting
{
    Height, Width, PosX, PosY, XAnchorMin, XAnchorMax, YAnchorMin, YAnchorMax, LeftOffset, RightOffset, BotOffset, TopOffset, PivotX, PivotY, ScaleX, ScaleY, ScaleZ,
}
