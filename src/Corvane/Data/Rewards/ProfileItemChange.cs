/*
 * StoreBundleResourceChange uses this type for items, badges and titles, in separate lists.
 */
using Tarvo.Enums;

namespace Corvane.Data.Rewards;

public sealed record ProfileItemChange(ProfileItem ProfileItem, Rarities Rarity, int Delta);
