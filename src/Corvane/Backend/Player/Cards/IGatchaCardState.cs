using Corvane.Data.Cards;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>Something that cards improve, whatever it is.</summary>
public interface IGatchaCardState
{
    /// <summary>The levels that cards of a kind lead through, or null.</summary>
    RarityDefinition.RarityGatchaInventoryTypeDefinition? RarityGatchaInventoryTypeDefinition(GachaCardType cardType);

    /// <summary>The step from the level that is reached to the next one, or null.</summary>
    RarityDefinition.RarityCardLevelDefinition? GetRarityCardLevelDefinition(GachaCardType cardType);

    /// <summary>The cards of a kind that the player holds.</summary>
    PlayerStash GetStash(GachaCardType cardType);
}
