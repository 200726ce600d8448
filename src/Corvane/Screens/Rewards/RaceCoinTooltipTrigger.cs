using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Rewards;

/// <summary>Tells how coins are won, and what for.</summary>
public sealed class RaceCoinTooltipTrigger : QXTooltipTrigger
{
    protected override void ShowTooltip(ToolTipParameters bubble) => Open(OverlayPageIdentifier.tooltip_coins, new RaceCoinOverlayTooltipParameters(bubble));
}
