using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Boards;

/// <summary>A board as it stands: all who have a result in a round, the best one first.</summary>
internal static class Standings
{
    /// <param name="server">Whose players they are.</param>
    /// <param name="round">The round.</param>
    /// <param name="isAmongFriends">Whether only the players of this server count.</param>
    public static IReadOnlyList<Standing> Of(GameServer server, BoardRound round, bool isAmongFriends = false)
    {
        // players come first, older ones before younger ones, and keep that order where results are equal
        IEnumerable<Standing> players =
            from account in server.Accounts.All
            orderby account.Created, account.Id
            let score = ScoreOf(account.State, round)
            where score > 0
            select new Standing(account.Id, server.Game.Names.Clean(account.State.PlayerName) ?? "", LeaderOf(account.State), score);
        IEnumerable<Standing> all = isAmongFriends ? players : players.Concat(server.InventedDrivers.StandingsIn(round, server.Clock.Now));
        return [.. round.Board == Board.TimeTrial ? all.OrderBy(one => one.Score) : all.OrderByDescending(one => one.Score)];
    }

    /// <summary>The place of a player, from 1; 0 without a result.</summary>
    public static int PlaceOf(this IReadOnlyList<Standing> standings, long player)
    {
        for (int i = 0; i < standings.Count; i++)
        {
            if (standings[i].Player == player)
            {
                return i + 1;
            }
        }
        return 0;
    }

    /// <summary>What a player has in a round, as the board counts it; 0 for nothing.</summary>
    private static long ScoreOf(PlayerState state, BoardRound round)
    {
        if (round.Board == Board.Prestige)
        {
            return AmountOf(Resources.Trophies) + AmountOf(Resources.Prestige);
        }
        long score = state.ScoreIn(round)?.Score ?? 0;
        return round.Board == Board.TimeTrial ? score / Trials.Hundredth : score;

        long AmountOf(Resources type) => Array.Find(state.Resources ?? [], one => one?.Type == type)?.Amount ?? 0;
    }

    /// <summary>The kept result of a player, in milliseconds where it is a time.</summary>
    public static AppleLeaderboardEntry? ScoreIn(this PlayerState state, BoardRound round) =>
        Array.Find(Array.Find(state.AppleLeaderboards ?? [], one => one?.Type == $"{round.Board.Identifier}")?.Value ?? [], entry => entry?.LeaderboardUniqueId == round.UniqueId);

    private static Characters LeaderOf(PlayerState state) =>
        Array.Find(state.CharacterLoadouts ?? [], set => set?.Type == state.ActiveCharacterLoadout)?.CharacterSlots?.FirstOrDefault()?.Character ?? 0;
}
