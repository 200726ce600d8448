using Server.Game;
using Tarvo.Enums;

namespace Server.Boards;

/// <summary>One of the boards on which players compare themselves.</summary>
/// <param name="Identifier">By which the game names it.</param>
/// <param name="Id">By which a platform names it.</param>
/// <param name="Title">For people who look at what the server sends.</param>
/// <param name="IsWeekly">Whether it begins anew each week; else its one round never ends.</param>
internal sealed record Board(LeaderboardIdentifier Identifier, string Id, string Title, bool IsWeekly)
{
    private static readonly TimeSpan s_week = TimeSpan.FromDays(7);

    public static readonly Board
        Prestige = new(LeaderboardIdentifier.Prestige, "grp.Prestige", "Prestige", IsWeekly: false),
        RunWins = new(LeaderboardIdentifier.RunWins, "grp.RaceWins", "Race wins", IsWeekly: true),
        TimeTrial = new(LeaderboardIdentifier.TimeTrial, "grp.TimeTrial", "Time trial", IsWeekly: true);

    private static readonly Board[] s_all = [Prestige, RunWins, TimeTrial];

    public static Board? Find(LeaderboardIdentifier identifier) => Array.Find(s_all, board => board.Identifier == identifier);

    public static Board? Find(string? id) => Array.Find(s_all, board => board.Id == id);

    /// <summary>The round at a time, or one that lies so many before it; null before the first.</summary>
    public BoardRound? RoundAt(GameServer server, long time, int before = 0)
    {
        DateTimeOffset first = server.Calendar.Start;
        if (!IsWeekly)
        {
            return before == 0 ? new BoardRound(this, 1, first, first) : null;
        }
        int number = 1 - before + (int)Math.Floor((DateTimeOffset.FromUnixTimeMilliseconds(time) - first) / s_week);
        return number < 1 ? null : new BoardRound(this, number, first + ((number - 1) * s_week), first + (number * s_week));
    }

    /// <summary>The round with a number that is present at a time, or the one before it: older ones are forgotten.</summary>
    public BoardRound? FindRound(GameServer server, long time, int uniqueId) =>
        new[] { RoundAt(server, time), RoundAt(server, time, before: 1) }.FirstOrDefault(round => round?.UniqueId == uniqueId);

    public BoardPlan PlanIn(BoardPlans plans) => this == Prestige ? plans.Prestige : this == RunWins ? plans.RunWins : plans.TimeTrial;
}
