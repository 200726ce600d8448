using Corvane.Backend.Player;
using Corvane.Data.Cards;
using Corvane.Localisation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Tells that the player's next level brings a better place for a power-up, or that there is none.</summary>
public sealed class XpTooltipOverlay : TooltipOverlay
{
    protected override void Describe(TooltipOverlayParameters parameters)
    {
        int level = ((XpTooltipOverlayParameters)parameters).Level;
        ToolTipParameters bubble = parameters.Bubble;
        (bubble.BakedMessageString, bubble.VisualSprite) = (StringTable.GetString(Strings.LABEL_MAX), null);
        if (GlimletSlotRarityLookup.FindBetter(level, level + 1) is { } place
            && RarityDefinition.Get(place.GetSlotRarity(level)) is { } before && RarityDefinition.Get(place.GetSlotRarity(level + 1)) is { } after)
        {
            (bubble.BakedMessageString, bubble.VisualSprite) = (StringTable.GetString("TIP_LEVEL_PLACE", before.Name, after.Name), after.FrameSprite);
        }
    }
}
