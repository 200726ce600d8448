using Tarvo.Enums;

namespace Corvane.Data.Cards;

/// <summary>Finds the league that unlocks a card.</summary>
public static class GatchaCardUtils
{
    /// <summary>What the first flag of a card says about it; null for a card without flags.</summary>
    public static GatchaCardFlagMappingDefinition? GetGatchaCardFlagMappingDefinition(GachaCardType cardType, int target) =>
        GatchaCardDefinition.Get(cardType, target)?.IncludeFlags.FirstOrDefault(set => set.Flags.Length > 0)?.Flags[0] is { } flag ? GatchaCardFlagMappingDefinition.Get(flag) : null;

    public static bool TryGetUnlockTier(GachaCardType cardType, int target, out Tiers tier) => TryGetUnlockTier(GetGatchaCardFlagMappingDefinition(cardType, target), out tier);

    /// <summary>False, and the lowest league, for what no league unlocks.</summary>
    public static bool TryGetUnlockTier(GatchaCardFlagMappingDefinition? mapping, out Tiers tier)
    {
        bool isNamed = mapping is { Value: not 0 } && Enum.IsDefined((Tiers)mapping.Value);
        tier = isNamed ? (Tiers)mapping!.Value : Tiers.Tier0;
        return isNamed;
    }
}
