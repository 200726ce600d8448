/*
 * Holds a kart part, its rarity and an amount, compared by value.
 */
using Tarvo.Enums;

namespace Corvane.Data.Rewards;

public sealed record CarPartChange(CarPart CarPart, Rarities Rarity, int Delta);
