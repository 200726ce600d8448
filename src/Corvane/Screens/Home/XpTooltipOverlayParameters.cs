using Corvane.Ui.Kit;

namespace Corvane.Screens.Home;

/// <param name="bubble">The element, and how the tool tip goes.</param>
/// <param name="level">The level that the player has.</param>
public sealed class XpTooltipOverlayParameters(ToolTipParameters bubble, int level) : TooltipOverlayParameters(bubble)
{
    public int Level => level;
}
