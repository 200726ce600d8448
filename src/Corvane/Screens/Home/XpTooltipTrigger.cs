using Corvane.Meta.Progress;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Tells of the player's next level.</summary>
public sealed class XpTooltipTrigger : QXTooltipTrigger
{
    protected override void ShowTooltip(ToolTipParameters bubble) =>
        Open(OverlayPageIdentifier.tooltip_player, new XpTooltipOverlayParameters(bubble, PlayerXPManager.Instance!.VisibleLevel));
}
