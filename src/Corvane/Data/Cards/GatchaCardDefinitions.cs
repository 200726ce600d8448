using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Data.Cards;

/// <summary>A card that a chest can hold.</summary>
public sealed class GatchaCardDefinition(ClientDataApi.GachaCardDefinition record) : DataDefinition<GachaCard, GatchaCardDefinition>
{
    public GachaCard GatchaCard => record.GachaCard;

    public GachaCardType GatchaCardType => record.GachaCardType;

    public Rarities Rarity => record.Rarity;

    /// <summary>The driver, power-up or kart part that the card stands for, as its type says.</summary>
    public int Target => record.Target;

    public GatchaFlagDefinition[] IncludeFlags { get; } = FlagsOf(record.IncludeStrings);

    public GatchaFlagDefinition[] ExcludeFlags { get; } = FlagsOf(record.ExcludeStrings);

    /// <summary>The first card of a type for a target, or null.</summary>
    public static GatchaCardDefinition? Get(GachaCardType type, int target) =>
        GetAll().FirstOrDefault(card => card.GatchaCardType == type && card.Target == target);

    private static GatchaFlagDefinition[] FlagsOf(ClientDataApi.GachaFlagsDefinition?[]? sets) =>
        [.. sets?.Select(set => new GatchaFlagDefinition(set?.Flags ?? [])) ?? []];
}

/// <summary>Flags that count together.</summary>
public sealed record GatchaFlagDefinition(string?[] Flags);

public sealed class GatchaCardTypeDefinition(ClientDataApi.GachaCardTypeDefinition record) : DataDefinition<GachaCardType, GatchaCardTypeDefinition>
{
    public GachaCardType GatchaCardType => record.GachaCardType;

    /// <summary>The place among the types in lists of rewards.</summary>
    public int Order => record.Order;
}

/// <summary>Until when cards with a flag stay locked, and what the player reads until then.</summary>
public sealed class GatchaCardFlagMappingDefinition(ClientDataApi.GachaCardFlagMappingDefinition record) : DataDefinition<string, GatchaCardFlagMappingDefinition>
{
    public string Flag => record.Flag ?? "";

    /// <summary>The tier that unlocks them.</summary>
    public int Value => (int)record.Value;

    public Strings LockedNameStringID => record.Label?.LockedName ?? 0;

    public Strings LockedDescriptionStringID => record.Label?.LockedDescription ?? 0;

    public string LockedName => StringTable.GetString(LockedNameStringID);

    public string LockedDescription => StringTable.GetString(LockedDescriptionStringID);
}
