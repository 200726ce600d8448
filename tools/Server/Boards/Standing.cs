using Tarvo.Enums;

namespace Server.Boards;

/// <summary>A driver's line on a board.</summary>
/// <param name="Player">The account; invented drivers have numbers below 0.</param>
/// <param name="Name">As others read it; empty if the player has none.</param>
/// <param name="Driver">Whom they race with.</param>
/// <param name="Score">Wins, trophies, or hundredths of a second.</param>
internal sealed record Standing(long Player, string Name, Characters Driver, long Score);
