using System.Globalization;
using Server.Accounts;
using Server.Rules;
using Tarvo.Enums;

namespace Pictures.Commands;

/// <summary>Lets come about on the server of an online game what would take days.</summary>
internal static class ServerCommands
{
    public static readonly Command[] All =
    [
        new("later=HOURS", "time passes on the server of an online game", static (_, value) => OnlineStart.Pass(TimeSpan.FromHours(Command.Number(value)))),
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
    ];

    private static int Whole(string value) => int.Parse(value, CultureInfo.InvariantCulture);
}
