using Corvane.Data.Cards;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>Where a player's cards stand among the levels of their rarity. Where the data has no levels, there is nothing to reach.</summary>
internal readonly record struct CardLadder(RarityDefinition.RarityGatchaInventoryTypeDefinition? Levels, PlayerStash Stash)
{
    public CardLadder(Rarities? rarity, GachaInventoryType type, PlayerStash stash)
        : this(RarityDefinition.Get(rarity ?? 0)?.GetRarityGatchaInventoryTypeDefinition(type), stash)
    {
    }

    /// <summary>The step to the next level, or null.</summary>
    public RarityDefinition.RarityCardLevelDefinition? Step => Levels?.GetRarityCardLevelDefinition(Stash.Level);

    public int MaxLevel => Levels?.MaxLevel ?? 0;

    public bool IsMaxLevel => Levels is not null && Stash.Level >= MaxLevel;

    public bool IsUpgradable => !IsMaxLevel && Step is { } step && Stash.Amount >= step.RequiredCardsToUpgrade;

    public int CardsRequiredForLevel => Step?.RequiredCardsToUpgrade ?? 0;

    /// <summary>The cards that are still missing up to the end, the step at the last level included.</summary>
    public int CardsRequiredForMaxLevel
    {
        get
        {
            int required = -Stash.Amount;
            for (int level = Math.Max(0, Stash.Level); level <= MaxLevel; level++)
            {
                required += Levels?.GetRarityCardLevelDefinition(level)?.RequiredCardsToUpgrade ?? 0;
            }
            return Math.Max(0, required);
        }
    }
}
