using Corvane.Ui.Kit;

namespace Corvane.Screens.Rewards;

/// <summary>What is said about coins stands with their counter.</summary>
public sealed class RaceCoinOverlayTooltip : TooltipOverlay;
