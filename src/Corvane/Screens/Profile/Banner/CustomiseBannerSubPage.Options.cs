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
        return new ViewPlayerProfileOptionSlotParameters(
            item != 0 ? StringTable.GetString(ProfileItemDefinition.Get(item).Name) : StringTable.GetString(Kind == ProfileItemType.ProfileTitle ? "LABEL_NO_TITLE" : "LABEL_NO_BADGE"),
            Kind == ProfileItemType.ProfileTitle || item == 0 ? null : ProfileItemDefinition.Get(item).Picture.Asset<Sprite>(),
            Kind == ProfileItemType.ProfileFrame ? ProfileColourDefinition.ColourOf(m_display.FrameColour) : Colour.White,
            s_plainGround,
            !PlayerProfileManager.IsProfileItemLocked(item),
            item == Tried.Item,
            item == Worn.Item,
            Kind)
        {
            Pattern = Kind == ProfileItemType.ProfilePattern ? (item, m_display) : null,
            IsNew = !PlayerProfileManager.IsProfileItemSeen(item),
        };
    }

    private ViewPlayerProfileOptionSlotParameters[] DescribeStyles() => Kind switch
    {
        ProfileItemType.ProfileTitle => [],
        ProfileItemType.ProfileBadge when Tried.Item == 0 => [],
        ProfileItemType.ProfileBadge =>
        [
            .. Tiers.Select(tier => new ViewPlayerProfileOptionSlotParameters(
                "",
                tier.Background.Asset<Sprite>(),
                Colour.White,
                Colour.White,
                !PlayerProfileManager.IsBadgeTierLocked(Tried.Item, tier.ProfileBadgeTier),
                (int)tier.ProfileBadgeTier == Tried.Style,
                (Tried.Item, (int)tier.ProfileBadgeTier) == Worn)),
        ],
        _ =>
        [
            .. Colours.Select(colour => new ViewPlayerProfileOptionSlotParameters(
                "",
                "hud_face".Asset<Sprite>(),
                ProfileColourDefinition.ColourOf(colour.ProfileItem),
                Colour.White,
                !PlayerProfileManager.IsProfileItemLocked(colour.ProfileItem),
                (int)colour.ProfileItem == Tried.Style,
                (int)colour.ProfileItem == Worn.Style)),
        ],
    };

    /// <summary>What keeps the banner from being saved comes first, also when it lies in another section.</summary>
    private string DescribeContext()
    {
        ProfileItem item = Tried.Item;
        ProfileBadgeTierDefinition? tier = Kind == ProfileItemType.ProfileBadge ? ProfileBadgeTierDefinition.Get((ProfileBadgeTier)Tried.Style) : null;
        bool isLocked = tier is null ? PlayerProfileManager.IsProfileItemLocked(item) : PlayerProfileManager.IsBadgeTierLocked(item, tier.ProfileBadgeTier);
        return LoadoutLocked && !isLocked ? StringTable.GetString("LABEL_BANNER_LOCKED_ELSEWHERE") : item == 0 ? "" : DescribeWay(ProfileItemDefinition.Get(item), tier, isLocked);
    }

    /// <summary>What it takes to get an item, or a tier of a badge.</summary>
    private static string DescribeWay(IProfileItemDefinition item, ProfileBadgeTierDefinition? tier, bool isLocked)
    {
        if (ProgressionRewardDefinition.Get(item.ProgressionReward) is { Requirements.Count: > 0 } goal)
        {
            int stage = Math.Clamp((tier?.Level ?? 0) - 1, 0, goal.Requirements.Count - 1);
            return StringTable.GetString("LABEL_ONE_AND_OTHER", StringTable.GetString(tier?.Name ?? item.Name), goal.Describe(stage, isVerbose: true));
        }
        return isLocked ? StringTable.GetString(IsInStore(item.ProfileItem) ? "LABEL_BOUGHT_IN_STORE" : "LABEL_NOT_YET_AVAILABLE", StringTable.GetString(item.Name)) : "";
    }

    /// <summary>An offer that can be had now holds it.</summary>
    private static bool IsInStore(ProfileItem item) => StoreManager.GetActiveStoreBundleLayoutDefinitions().SelectMany(shelf => shelf.LayoutDefinition.Contents)
        .Select(StoreBundleDefinition.Get).OfType<StoreBundleDefinition>().Any(offer => offer.HasProfileItemData && offer.ProfileItem == item && StoreManager.IsOnOffer(offer));
}
