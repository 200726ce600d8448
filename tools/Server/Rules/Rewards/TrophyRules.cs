using ClientDataApi;
using RaceServerAPI;
using Server.Accounts;
using Server.Races;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Trophies, and the leagues that they lead to.</summary>
internal static class TrophyRules
{
    /// <summary>Trophies for a race in which all rivals are beaten, and those that it costs to beat none.</summary>
    private const int Most = 30, Least = -15;

    private const long Minute = 60_000;

    /// <summary>Tells each team before the race what beating every rival brings, and not beating it costs. Computer drivers are shown to play for as much as those whom they race.</summary>
    public static void Project(GameServer server, RaceSetup race)
    {
        int[] leaders = new int[race.Teams.Count];
        for (int i = 1; i < leaders.Length; i++)
        {
            leaders[i] = leaders[i - 1] + race.Teams[i - 1].Racers.Length;
        }
        int racers = race.Teams.Sum(team => team.Racers.Length), rivals = race.Teams.Count - 1;
        Account?[] players = [.. race.Teams.Select(team => team.IsComputer ? null : server.Accounts.Find(team.AccountId))];
        for (int i = 0; i < leaders.Length; i++)
        {
            if ((players[i] ?? Array.Find(players, player => player is not null)) is not { } account)
            {
                continue;
            }
            bool canDouble = players[i] is not null && CanDouble(new Call(server, account));
            var projection = new TrophyProjection { Index = leaders[i], PlayersWin = new int[racers], PlayersLose = new int[racers], CanDoubleTrophyRaceReward = canDouble };
            foreach (int leader in leaders.Where(leader => leader != leaders[i]))
            {
                (projection.PlayersWin[leader], projection.PlayersLose[leader]) = (Most / rivals, Math.Max(Least, -AboveLeague(server, account.State)) / rivals);
            }
            race.Teams[i].Racers[0].TrophyProjection = projection;
        }
    }

    /// <summary>Gives or takes what was announced, and moves the player up when it is enough for the next league. Who has left has beaten nobody.</summary>
    /// <param name="call">Of the player.</param>
    /// <param name="projection">What was announced; null for nothing.</param>
    /// <param name="results">How all racers did.</param>
    /// <param name="hasWon">Before all other teams.</param>
    /// <param name="hasLeft">Before the end.</param>
    /// <param name="canWin">Whether the player has driven for it. Else the race brings nothing, and costs what it does.</param>
    public static void Apply(Call call, TrophyProjection? projection, PlayerResult[] results, bool hasWon, bool hasLeft, bool canWin = true)
    {
        if (projection is null)
        {
            return;
        }
        int gain = Enumerable.Range(0, results.Length).Where(index => index != projection.Index)
            .Sum(index => !hasLeft && results[index].Position > results[projection.Index].Position ? projection.PlayersWin![index] : projection.PlayersLose![index]);
        gain = canWin ? gain : Math.Min(gain, 0);
        PlayerState state = call.State;
        state.IsLastTrophyRaceRewardDoubled = hasWon && !hasLeft && projection.CanDoubleTrophyRaceReward && CanDouble(call);
        if (state.IsLastTrophyRaceRewardDoubled)
        {
            state.DoubleTrophyRaceRewardCount = IsNewPeriod(call) ? 1 : state.DoubleTrophyRaceRewardCount + 1;
            state.LastDoubleTrophyRaceRewardTime = call.Now;
            gain *= 2;
        }
        Resource trophies = state.Resource(Resources.Trophies);
        trophies.Amount = Math.Max(0, trophies.Amount + gain);
        PlayerCounter best = state.Counter(Counters.MaxTrophies);
        best.Value = Math.Max(best.Value, trophies.Amount);
        Promote(call);
    }

    /// <summary>A league that is reached is never lost.</summary>
    public static void Promote(Call call)
    {
        TierDefinition reached = call.Game.Definitions.Tiers!.Where(tier => tier!.EntryTrophies <= call.State.Resource(Resources.Trophies).Amount).MaxBy(tier => tier!.TierIndex)!;
        TierDefinition left = League(call.Server, call.State);
        if (reached.TierIndex > left.TierIndex)
        {
            call.State.Tier = reached.Tier;
            call.Notify(ClientNotificationCategory.TierUp, (int)reached.Tier);
            Belongings.GiveDriversOfLeague(call);
            SeasonRules.Enter(call, left);
        }
    }

    /// <summary>The league of a player.</summary>
    public static TierDefinition League(GameServer server, PlayerState state) => server.Game.Definitions.Tiers!.First(tier => tier!.Tier == state.Tier)!;

    /// <summary>The place of a league among all, from 0.</summary>
    public static int IndexOf(Call call, Tiers tier) => Array.Find(call.Game.Definitions.Tiers!, one => one!.Tier == tier)?.TierIndex ?? 0;

    private static int AboveLeague(GameServer server, PlayerState state) => Math.Max(0, state.Resource(Resources.Trophies).Amount - League(server, state).EntryTrophies);

    private static bool CanDouble(Call call) => IsNewPeriod(call) || call.State.DoubleTrophyRaceRewardCount < call.Game.Settings.DoubleTrophyRaceRewardMaxCount;

    private static bool IsNewPeriod(Call call) => call.State.LastDoubleTrophyRaceRewardTime > call.Now || call.State.LastDoubleTrophyRaceRewardTime + (call.Game.Settings.DoubleTrophyRaceRewardResetMinutes * Minute) <= call.Now;
}
