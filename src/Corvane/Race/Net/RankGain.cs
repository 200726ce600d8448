using Corvane.Backend.Player;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>A driver's rank before and after a race.</summary>
public readonly record struct RankGain(Characters Driver, CharacterRank Before, CharacterRank After);
