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

    private static bool HasNew(ProfileItemType kind) => ItemsOf(kind).Any(item => !PlayerProfileManager.IsProfileItemSeen(item));

    /// <summary>What the banner has in one of its parts, and whether it can stay there.</summary>
    private ViewPlayerProfileOptionSlotParameters DescribePart((ProfileItemType Type, int Badge) part)
    {
        (ProfileItem item, int style) = Find(m_displayLoadout, part);
        ViewProfileBadgeDefinitionParameters? badge = part.Type == ProfileItemType.ProfileBadge && item != 0 ? new(item, (ProfileBadgeTier)style) : null;
        return Describe(item, part.Type, !IsLocked(part.Type, (item, style)), isChosen: false, isWorn: false, HasNew(part.Type), badge);
    }

    private ViewPlayerProfileOptionSlotParameters DescribeItem(ProfileItem item) =>
        Describe(item, CustomisingType, !PlayerProfileManager.IsProfileItemLocked(item), item == Tried.Item, item == Kept.Item, !PlayerProfileManager.IsProfileItemSeen(item));

    private ViewPlayerProfileOptionSlotParameters Describe(ProfileItem item, ProfileItemType kind, bool isUnlocked, bool isChosen, bool isWorn, bool isNew, ViewProfileBadgeDefinitionParameters? badge = null) => new(
        item != 0 ? StringTable.GetString(ProfileItemDefinition.Get(item).Name) : StringTable.GetString(kind == ProfileItemType.ProfileTitle ? "LABEL_NO_TITLE" : "LABEL_NO_BADGE"),
        kind == ProfileItemType.ProfileTitle || item == 0 ? null : ProfileItemDefinition.Get(item).Picture.Asset<Sprite>(),
        kind == ProfileItemType.ProfileFrame ? ProfileColourDefinition.ColourOf(m_displayLoadout.FrameColour) : Colour.White,
        s_plainGround,
        isUnlocked,
        isChosen,
        isWorn,
        kind)
    {
        Pattern = kind == ProfileItemType.ProfilePattern ? (item, m_displayLoadout) : null,
        Badge = badge,
        IsNew = isNew,
    };

    private ViewPlayerProfileOptionSlotParameters[] DescribeStyles() => CustomisingType.Value switch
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
                (Tried.Item, (int)tier.ProfileBadgeTier) == Kept)),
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
                (int)colour.ProfileItem == Kept.Style)),
        ],
    };

    private string DescribeContext()
    {
        ProfileBadgeTierDefinition? tier = CustomisingType == ProfileItemType.ProfileBadge ? ProfileBadgeTierDefinition.Get((ProfileBadgeTier)Tried.Style) : null;
        ProfileItem focused = tier is null ? (ProfileItem)FocusedIdentifier.Value : 0;
        ProfileItem item = PlayerProfileManager.IsProfileItemLocked(focused) ? focused : Tried.Item;     // of a colour there is something to tell only then
        return item == 0 ? "" : DescribeWay(ProfileItemDefinition.Get(item), tier);
    }

    /// <summary>What an item is called, and what it takes to get it, or a tier of a badge.</summary>
    private static string DescribeWay(IProfileItemDefinition item, ProfileBadgeTierDefinition? tier)
    {
        string name = StringTable.GetString(item.Name);
        if (ProgressionRewardDefinition.Get(item.ProgressionReward) is { Requirements.Count: > 0 } goal)
        {
            int stage = Math.Clamp((tier?.Level ?? 0) - 1, 0, goal.Requirements.Count - 1);
            return StringTable.GetString("LABEL_ONE_AND_OTHER", tier is null ? name : StringTable.GetString("LABEL_ONE_AND_OTHER", name, StringTable.GetString(tier.Name)), goal.Describe(stage, isVerbose: true));
        }
        return !PlayerProfileManager.IsProfileItemLocked(item.ProfileItem) ? name
            : IsInStore(item.ProfileItem) ? StringTable.GetString("LABEL_BOUGHT_IN_STORE", name)
            : StringTable.GetString("LABEL_ONE_AND_OTHER", name, StringTable.GetString("LABEL_NOT_YET_AVAILABLE"));
    }

    /// <summary>An offer that can be had now holds it.</summary>
    private static bool IsInStore(ProfileItem item) => StoreManager.GetActiveStoreBundleLayoutDefinitions().SelectMany(shelf => shelf.LayoutDefinition.Contents)
        .Select(StoreBundleDefinition.Get).OfType<StoreBundleDefinition>().Any(offer => offer.HasProfileItemData && offer.ProfileItem == item && StoreManager.IsOnOffer(offer));
}
