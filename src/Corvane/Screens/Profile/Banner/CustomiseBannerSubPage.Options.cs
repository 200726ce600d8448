using Corvane.Data;
using Corvane.Data.Profile;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Profile;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

public sealed partial class CustomiseBannerSubPage
{
    private static readonly Colour s_plainGround = Colour.Parse("#0C2C36");

    private ViewPlayerProfileOptionSlotParameters DescribeItem(ProfileItem item)
    {
        (Colour image, Colour ground) = Kind switch
        {
            ProfileItemType.ProfilePattern => (Colour.White, ProfileColourDefinition.ColourOf(m_display.PatternColour)),
            ProfileItemType.ProfileFrame => (ProfileColourDefinition.ColourOf(m_display.FrameColour), s_plainGround),
            _ => (Colour.White, s_plainGround),
        };
        return new ViewPlayerProfileOptionSlotParameters(
            item == 0 ? StringTable.GetString("LABEL_NO_BADGE") : StringTable.GetString(ProfileItemDefinition.Get(item).Name),
            Kind == ProfileItemType.ProfileTitle || item == 0 ? null : ProfileItemDefinition.Get(item).Picture.Asset<Sprite>(),
            image,
            ground,
            !PlayerProfileManager.IsProfileItemLocked(item),
            item == Item,
            Kind)
        {
            IsNew = !PlayerProfileManager.IsProfileItemSeen(item),
        };
    }

    private ViewPlayerProfileOptionSlotParameters[] DescribeStyles() => Kind switch
    {
        ProfileItemType.ProfileTitle => [],
        ProfileItemType.ProfileBadge when Item == 0 => [],
        ProfileItemType.ProfileBadge =>
        [
            .. Tiers.Select(tier => new ViewPlayerProfileOptionSlotParameters(
                "", tier.Background.Asset<Sprite>(), Colour.White, Colour.White, !PlayerProfileManager.IsBadgeTierLocked(Item, tier.ProfileBadgeTier), tier.ProfileBadgeTier == m_display.BadgeTiers[Badge])),
        ],
        _ =>
        [
            .. Colours.Select(colour => new ViewPlayerProfileOptionSlotParameters(
                "",
                "hud_face".Asset<Sprite>(),
                ProfileColourDefinition.ColourOf(colour.ProfileItem),
                Colour.White,
                !PlayerProfileManager.IsProfileItemLocked(colour.ProfileItem),
                colour.ProfileItem == (Kind == ProfileItemType.ProfilePattern ? m_display.PatternColour : m_display.FrameColour))),
        ],
    };

    /// <summary>What the player has to do for an item that is still locked.</summary>
    private static string DescribeWay(ProfileItem item)
    {
        if (!PlayerProfileManager.IsProfileItemLocked(item))
        {
            return "";
        }
        return ProgressionRewardDefinition.Get(ProfileItemDefinition.Get(item).ProgressionReward) is { Requirements.Count: > 0 } goal
            ? goal.Describe(0, isVerbose: true)
            : StringTable.GetString(IsInStore(item) ? "LABEL_BOUGHT_IN_STORE" : "LABEL_NOT_YET_AVAILABLE", StringTable.GetString(ProfileItemDefinition.Get(item).Name));
    }

    /// <summary>An offer that can be had now holds it.</summary>
    private static bool IsInStore(ProfileItem item) => StoreManager.GetActiveStoreBundleLayoutDefinitions().SelectMany(shelf => shelf.LayoutDefinition.Contents)
        .Select(StoreBundleDefinition.Get).OfType<StoreBundleDefinition>().Any(offer => offer.HasProfileItemData && offer.ProfileItem == item && StoreManager.IsOnOffer(offer));
}
