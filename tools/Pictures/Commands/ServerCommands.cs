using System.Globalization;
using Corvane.Meta.Leaderboards;
using Protocol.Generator;
using Quillon;
using Server.Accounts;
using Server.Boards;
using Server.Game;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Pictures.Commands;

/// <summary>Lets come about on the server of an online game what would take days.</summary>
internal static class ServerCommands
{
    public static readonly Command[] All =
    [
        new("later=HOURS", "time passes on the server of an online game", static (_, value) => OnlineStart.Pass(TimeSpan.FromHours(Command.Number(value)))),
        new("fails=PATH,NAME", "the next call of this path goes wrong, such as /EventRewardClaim,Silent; with a number in place of the name it takes so many seconds", static (_, value) => OnlineStart.Fail(value)),
        new("lost", "the server of an online game cannot be reached any more", static (_, _) => OnlineStart.Lose(isLost: true)),
        new("back", "it can be reached again", static (_, _) => OnlineStart.Lose(isLost: false)),
        new("level=NUMBER", "the player of an online game has this level", static (_, value) => OnlineStart.Change(call => call.State.Resource(Resources.Level).Amount = Whole(value))),
        new("trophies=NUMBER", "so many trophies, and the league that they lead to", static (_, value) => OnlineStart.Change(call =>
        {
            call.State.Resource(Resources.Trophies).Amount = Whole(value);
            TrophyRules.Promote(call);
        })),
        new("races=NUMBER", "so many races of the season are done", static (_, value) => OnlineStart.Change(call =>
        {
            for (int missing = Whole(value) - call.State.Seasons!.Current!.Progress; missing > 0; missing--)
            {
                SeasonRules.Count(call);
            }
        })),
        new("counted=NUMBER", "a race has brought so much for each event that runs", static (_, value) => OnlineStart.Change(call => EventRules.Count(call, _ => Whole(value)))),
        new("quests=NUMBER", "so many quests are finished", static (_, value) => OnlineStart.Change(call =>
        {
            foreach (QuestState quest in call.State.Quests!.OfType<QuestState>().Take(Whole(value)))
            {
                quest.Status = QuestStatus.Complete;
            }
        })),
        new("counter=NAME,NUMBER", "one of the player's counters stands there, such as RacesRun,20, with the badges and titles that it brings", static (_, value) => OnlineStart.Change(call =>
        {
            call.State.Counter(Command.Named<Counters>(value.Split(',')[0])).Value = Whole(value.Split(',')[1]);
            GoalRules.CatchUp(call);
        })),
        new("event=NAME,HOURS", "in place of all other events this one begins in so many hours, such as SeasonFinale,1; without a number at once", static (_, value) => OnlineStart.Change(call =>
        {
            string[] words = value.Split(',');
            var start = DateTimeOffset.FromUnixTimeMilliseconds(call.Now);
            call.Server.Calendar = new EventCalendar(start, 24 * 365, [new EventRun((Events)Hashes.OfMember(words[0]), words.Length > 1 ? Whole(words[1]) : 0)]);
        })),
        new("wins=NUMBER", "so many races are won this week, for the boards", static (_, value) => OnlineStart.Change(call =>
        {
            for (int i = Whole(value); i > 0; i--)
            {
                BoardRules.CountWin(call);
            }
        })),
        new("player=NAME,WINS", "the server has another player with so many races won this week", static (_, value) => OnlineStart.AddPlayer(value.Split(',')[0], Whole(value.Split(',')[1]))),
        new("trial=SECONDS", "a time trial of this week took so long", static (_, value) => OnlineStart.Change(call =>
            BoardRules.CountTime(call, Board.TimeTrial.RoundAt(call.Server, call.Now)!.UniqueId, (long)(1000 * Command.Number(value))))),
        new("boards", "boards are made up, also without a server", static (_, _) => ProcessManager.GetSystem<LeaderboardProvider>()!.Platform = new DebugGameCenterLeaderboard()),
    ];

    private static int Whole(string value) => int.Parse(value, CultureInfo.InvariantCulture);
}
