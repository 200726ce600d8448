/*
 * Holds a power-up, its rarity and an amount, compared by value.
 */
using Tarvo.Enums;

namespace Corvane.Data.Rewards;

public sealed record GlimletChange(Glimlet Glimlet, Rarities Rarity, int Delta);
