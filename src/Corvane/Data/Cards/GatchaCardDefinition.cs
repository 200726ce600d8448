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
