using Tarvo.Enums;

namespace Corvane.Data.Rewards;

/// <summary>Whole drivers. Some are put together of their three cards.</summary>
public sealed record CharacterChange(Characters Character, int Delta, bool MadeOfSubParts = false);
