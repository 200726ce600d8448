using Corvane.Backend.Player;
using Corvane.Data.Cards;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Screens.Chests;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Tells what the player's next level brings: a better place for a power-up, or else its box.</summary>
public sealed class XpTooltipTrigger : QXTooltipTrigger
{
    protected override void ShowTooltip(ToolTipParameters bubble)
    {
        int level = PlayerXPManager.Instance!.VisibleLevel;
        bool isLast = PlayerDataManager.GetRequiredXPToLevelUpFromLevel(level) == 0;
        bubble.BakedHeaderString = StringTable.GetString(Strings.LABEL_LEVEL, isLast ? level : level + 1);
        if (isLast || GlimletSlotRarityLookup.FindBetter(level, level + 1) is not null)
        {
            Open(OverlayPageIdentifier.tooltip_player, new XpTooltipOverlayParameters(bubble, level));
        }
        else
        {
            Open(OverlayPageIdentifier.xp_info, new ChestInfoTooltipOverlayParameters(bubble, PlayerDataManager.GetLevelDefinition(level + 1)?.Reward ?? 0));
        }
    }
}
