using Tarvo.Enums;
using Record = ClientDataApi.ProfileItemDefinition;

namespace Corvane.Data.Profile;

/// <summary>Something with which players dress their banner, whatever its kind.</summary>
public interface IProfileItemDefinition
{
    ProfileItem ProfileItem { get; }

    ProfileItemType ProfileItemType { get; }

    Rarities Rarity { get; }

    /// <summary>Whose progress unlocks it; 0 for none.</summary>
    ProgressionReward ProgressionReward { get; }

    Strings Name { get; }

    int SortOrder { get; }

    /// <summary>Which of the player's stashes holds its level.</summary>
    GachaCardType GachaCardType { get; }

    GachaInventoryType GachaInventoryType { get; }
}

/// <summary>Finds items of all kinds.</summary>
public static class ProfileItemDefinition
{
    /// <summary>The kind of an item. One that no table holds is an error.</summary>
    public static ProfileItemType GetProfileItemType(ProfileItem item) => Find(item).Type;

    /// <summary>The item. One that no table holds is an error.</summary>
    public static IProfileItemDefinition Get(ProfileItem item) => Find(item).Definition;

    private static (ProfileItemType Type, IProfileItemDefinition Definition) Find(ProfileItem item) =>
        ProfileBadgeDefinition.Get(item) is { } badge ? (ProfileItemType.ProfileBadge, badge)
        : ProfileColourDefinition.Get(item) is { } colour ? (ProfileItemType.ProfileColour, colour)
        : ProfileFrameDefinition.Get(item) is { } frame ? (ProfileItemType.ProfileFrame, frame)
        : ProfilePatternDefinition.Get(item) is { } pattern ? (ProfileItemType.ProfilePattern, pattern)
        : ProfileTitleDefinition.Get(item) is { } title ? (ProfileItemType.ProfileTitle, title)
        : throw new ArgumentOutOfRangeException(nameof(item), $"The given profile item {item.GetString()} is not contained in any item dictionary.");
}

/// <summary>What all kinds of items share. Each kind has a table of its own.</summary>
public abstract class ProfileItemDefinition<T>(Record record) : DataDefinition<ProfileItem, T>, IProfileItemDefinition where T : ProfileItemDefinition<T>
{
    public ProfileItem ProfileItem => Record.ProfileItem;

    public ProfileItemType ProfileItemType => Record.ProfileItemType;

    public Rarities Rarity => Record.Rarity;

    public ProgressionReward ProgressionReward => Record.ProgressionReward;

    public virtual Strings Name => Record.Label?.Name ?? 0;

    public int SortOrder => Record.SortOrder;

    public GachaCardType GachaCardType => Record.GachaCardType;

    public GachaInventoryType GachaInventoryType => Record.GachaInventoryType;

    protected Record Record { get; } = record;
}

/// <summary>A badge, which is earned in tiers.</summary>
public sealed class ProfileBadgeDefinition(Record record) : ProfileItemDefinition<ProfileBadgeDefinition>(record)
{
    /// <summary>The name of its sprite.</summary>
    public string Content => Record.Image?.Content ?? "";
}

public sealed class ProfileFrameDefinition(Record record) : ProfileItemDefinition<ProfileFrameDefinition>(record)
{
    /// <summary>The name of its sprite.</summary>
    public string Content => Record.Image?.Content ?? "";
}

public sealed class ProfilePatternDefinition(Record record) : ProfileItemDefinition<ProfilePatternDefinition>(record)
{
    /// <summary>The name of its sprite.</summary>
    public string Content => Record.Image?.Content ?? "";

    /// <summary>How many colours it takes, and whether its gradient is turned round.</summary>
    public bool IsDuotone => Record.IsDuotone;

    public bool IsTritone => Record.IsTritone;

    public bool InvertGradient => Record.InvertGradient;
}

public sealed class ProfileColourDefinition(Record record) : ProfileItemDefinition<ProfileColourDefinition>(record)
{
    /// <summary>The name of its colour theme.</summary>
    public string ColourAsset => Record.ColourAsset ?? "";
}

/// <summary>A title below the player's name: the text is all there is to it.</summary>
public sealed class ProfileTitleDefinition(Record record) : ProfileItemDefinition<ProfileTitleDefinition>(record)
{
    public Strings Content => Record.Label?.Content ?? 0;

    public override Strings Name => Content;
}
