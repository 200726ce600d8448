using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>What a hint over the race says and points to.</summary>
public sealed class HUDGestureOverlayParameters : GuiPageParameters
{
    public bool ShowPowerupPointer { get; init; }

    /// <summary>None for a hint that only points.</summary>
    public Strings MessageID { get; init; } = Strings.NONE;

    /// <summary>The race stands still behind the hint until the player goes on.</summary>
    public bool ShowTapToContinue { get; init; } = true;
}
