using Tarvo.Enums;
using Record = ClientDataApi.ProfileItemDefinition;

namespace Corvane.Data.Profile;

/// <summary>Finds items of all kinds.</summary>
public static class ProfileItemDefinition
{
    /// <summary>The kind of an item. One that no table holds is an error.</summary>
    public static ProfileItemType GetProfileItemType(ProfileItem item) => Find(item).Type;

    /// <summary>The item. One that no table holds is an error.</summary>
    public static IProfileItemDefinition Get(ProfileItem item) => Find(item).Definition;

    /// <summary>Whether any table holds the item.</summary>
    public static bool IsKnown(ProfileItem item) => TryFind(item) is not null;

    private static (ProfileItemType Type, IProfileItemDefinition Definition) Find(ProfileItem item) =>
        TryFind(item) ?? throw new ArgumentOutOfRangeException(nameof(item), $"The given profile item {item.GetString()} is not contained in any item dictionary.");

    private static (ProfileItemType Type, IProfileItemDefinition Definition)? TryFind(ProfileItem item) =>
        ProfileBadgeDefinition.Get(item) is { } badge ? (ProfileItemType.ProfileBadge, badge)
        : ProfileColourDefinition.Get(item) is { } colour ? (ProfileItemType.ProfileColour, colour)
        : ProfileFrameDefinition.Get(item) is { } frame ? (ProfileItemType.ProfileFrame, frame)
        : ProfilePatternDefinition.Get(item) is { } pattern ? (ProfileItemType.ProfilePattern, pattern)
        : ProfileTitleDefinition.Get(item) is { } title ? (ProfileItemType.ProfileTitle, title)
        : null;
}

/// <summary>What all kinds of items share. Each kind has a table of its own.</summary>
public abstract class ProfileItemDefinition<T>(Record record) : DataDefinition<ProfileItem, T>, IProfileItemDefinition where T : ProfileItemDefinition<T>
{
    public ProfileItem ProfileItem => Record.ProfileItem;

    public ProfileItemType ProfileItemType => Record.ProfileItemType;

    public Rarities Rarity => Record.Rarity;

    public ProgressionReward ProgressionReward => Record.ProgressionReward;

    public virtual Strings Name => Record.Label?.Name ?? 0;

    public string Picture => Record.Image?.Content ?? "icon_profile";

    public int SortOrder => Record.SortOrder;

    public GachaCardType GachaCardType => Record.GachaCardType;

    public GachaInventoryType GachaInventoryType => Record.GachaInventoryType;

    protected Record Record { get; } = record;
}
