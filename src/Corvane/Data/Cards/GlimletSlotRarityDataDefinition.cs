using Tarvo.Enums;

namespace Corvane.Data.Cards;

/// <summary>The rarity of a place from a player level on.</summary>
public sealed record GlimletSlotRarityDataDefinition(int PlayerLevel, Rarities Rarity);
