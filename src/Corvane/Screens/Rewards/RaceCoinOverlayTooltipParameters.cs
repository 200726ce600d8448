using Corvane.Ui.Kit;

namespace Corvane.Screens.Rewards;

/// <param name="bubble">The counter of the coins, what is said about them, and how the tool tip goes.</param>
public sealed class RaceCoinOverlayTooltipParameters(ToolTipParameters bubble) : TooltipOverlayParameters(bubble);
