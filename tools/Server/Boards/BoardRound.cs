using Protocol;

namespace Server.Boards;

/// <summary>One round of a board.</summary>
/// <param name="Board">Whose round it is.</param>
/// <param name="Number">Counted from 1.</param>
/// <param name="Start">When it begins.</param>
/// <param name="Next">When it ends and the next one begins. A round without an end names its start.</param>
internal sealed record BoardRound(Board Board, int Number, DateTimeOffset Start, DateTimeOffset Next)
{
    public int Type => Board.IsWeekly ? 1 : 0;

    public string Group => Board.IsWeekly ? "week" : "";

    public int UniqueId { get; } = BoardRounds.NumberOf(Board.Id, Board.IsWeekly ? 1 : 0, Board.IsWeekly ? "week" : "", Start.UtcDateTime, Next.UtcDateTime);

    /// <summary>How much of it is over, from 0 to 1.</summary>
    public double PartAt(long time) => Board.IsWeekly ? Math.Clamp((DateTimeOffset.FromUnixTimeMilliseconds(time) - Start) / (Next - Start), 0, 1) : 1;
}
