using Tarvo.Enums;

namespace Corvane.Data.Cards;

/// <summary>Which rarity a place has at each player level.</summary>
public sealed class GlimletSlotRarityLookup(ClientDataApi.GlimletSlotRarityLookup record) : DataDefinition<GlimletSlot, GlimletSlotRarityLookup>
{
    public GlimletSlot SlotID => record.GlimletSlot;

    public GlimletSlotRarityDataDefinition[] RarityData { get; } =
        [.. record.RarityData?.Select(step => new GlimletSlotRarityDataDefinition(step?.PlayerLevel ?? 0, step?.Rarity ?? 0)) ?? []];

    /// <summary>A place that takes rarer power-ups at one level than at another one, if there is any.</summary>
    public static GlimletSlotRarityLookup? FindBetter(int previousLevel, int level) =>
        Enum.GetValues<GlimletSlot>().Select(Get).FirstOrDefault(place => place is not null && place.GetSlotRarity(level) != place.GetSlotRarity(previousLevel));

    /// <summary>The highest rarity that the player's level has reached.</summary>
    public Rarities GetSlotRarity(int playerLevel)
    {
        (Rarities best, int bestOrder) = (Rarities.Common, 0);
        foreach (GlimletSlotRarityDataDefinition step in RarityData.Where(step => step.PlayerLevel <= playerLevel))
        {
            if (RarityDefinition.Get(step.Rarity) is { } rarity && rarity.Order >= bestOrder)
            {
                (best, bestOrder) = (step.Rarity, rarity.Order);
            }
        }
        return best;
    }
}
