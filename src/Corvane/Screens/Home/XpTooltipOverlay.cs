using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Cards;
using Corvane.Data.Chests;
using Corvane.Localisation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Tells what the player's next level brings: a better place for a power-up, or else its box.</summary>
public sealed class XpTooltipOverlay : TooltipOverlay
{
    protected override void Describe(TooltipOverlayParameters parameters)
    {
        int level = ((XpTooltipOverlayParameters)parameters).Level, next = level + 1;
        bool isLast = PlayerDataManager.GetRequiredXPToLevelUpFromLevel(level) == 0;
        ToolTipParameters bubble = parameters.Bubble;
        bubble.BakedHeaderString = StringTable.GetString(Strings.LABEL_LEVEL, isLast ? level : next);
        (bubble.BakedMessageString, bubble.VisualSprite) = isLast ? (StringTable.GetString(Strings.LABEL_MAX), null) : PlaceOf(next) ?? BoxOf(next);
    }

    private static (string Text, Sprite? Picture)? PlaceOf(int level) =>
        GlimletSlotRarityLookup.FindBetter(level - 1, level) is { } place
        && RarityDefinition.Get(place.GetSlotRarity(level - 1)) is { } before && RarityDefinition.Get(place.GetSlotRarity(level)) is { } after
            ? (StringTable.GetString("TIP_LEVEL_PLACE", before.Name, after.Name), after.FrameSprite)
            : null;

    private static (string Text, Sprite? Picture) BoxOf(int level)
    {
        ChestTypeDefinition? box = ChestDefinitions.GetChestTypeDefinition(PlayerDataManager.GetLevelDefinition(level)?.Reward ?? 0);
        return (StringTable.GetString("TIP_LEVEL_BOX"), box?.ChestClosedIcon);
    }
}
