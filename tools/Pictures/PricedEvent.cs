/*
 * Turns the first event of the server's calendar into one with a price in soft currency, a reward
 * schedule for each of two groups, and a driver as the prize at its end. Begin puts the player in
 * both groups, applies Rule to the definitions of server and game alike, loads the game's anew,
 * and then gives the server a calendar with this event alone.
 */
using Corvane.Data;
using Server;
using Server.Game;
using StateServerApi;
using Tarvo.Enums;
using EventCondition = ClientDataApi.EventConditionDefinition;

namespace Pictures;

/// <summary>An event as none of the calendar is: it costs something, pays each group of players in its own way, and brings a driver at its end.</summary>
internal static class PricedEvent
{
    /// <summary>
    /// Numbers of reward schedules. Rule looks up PaidAtTheEnd among the RewardScheduleItems, so it
    /// has to exist there.
    /// </summary>
    private const int Steps = 2, OtherSteps = 3, PaidAtTheEnd = 7;

    /// <summary>
    /// The first two values other than 0; Rule reads both places, so there must be two.
    /// </summary>
    private static readonly Segments[] s_groups = [.. Enum.GetValues<Segments>().Where(static one => one != 0).Take(2)];

    /// <summary>Lets it run from now on in place of all others, with the player in both groups.</summary>
    public static void Begin(GameServer server, PlayerState player, int price)
    {
        Events type = server.Game.Online.Calendar.Runs[0].Event;
        (player.Segments, player.Events) = (s_groups, []);
        // Server and game have to get the same rule, or they would differ over price and rewards.
        Rule(server.Game.Definitions, type, price);
        Rule(DataManager.GameDefinitions!, type, price);
        GameDefinitionsLoader.Load(DataManager.GameDefinitions!);
        // Starts two hours before the time on the server's own clock, so the event is already
        // under way.
        server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(server.Clock.Now).AddHours(-2), 24 * 365, [new EventRun(type, AfterHours: 0)]);
    }

    private static void Rule(ClientDataApi.GameDefinitions definitions, Events type, int price)
    {
        ClientDataApi.EventDefinition one = Array.Find(definitions.Events!, one => one!.Event == type)!;
        one.EventCondition = new EventCondition { EnrolmentCost = new ClientDataApi.StoreBundleCost { Type = Resources.SoftCurrencyA, Amount = price } };
        one.Segments = s_groups;
        one.EventEffects =
        [
            new ClientDataApi.EventEffect { EventEffectType = EventEffectTypes.Progress, RewardSchedule = Steps, Segment = s_groups[0] },
            new ClientDataApi.EventEffect { EventEffectType = EventEffectTypes.Progress, RewardSchedule = OtherSteps, Segment = s_groups[1] },
            new ClientDataApi.EventEffect { EventEffectType = EventEffectTypes.ProgressOnEnd, RewardSchedule = PaidAtTheEnd },
        ];
        // The prize is changed by way of its bundle: whatever else in these definitions gives the
        // same bundle now gives the driver too.
        StoreBundles prize = Array.Find(definitions.RewardScheduleItems!, step => step!.RewardSchedule == PaidAtTheEnd)!.Reward;
        Array.Find(definitions.StoreBundles!, bundle => bundle!.StoreBundle == prize)!.CostAndContents =
            [new ClientDataApi.StoreTierContentAndCost { Contents = [new ClientDataApi.StoreBundleContent { Category = StoreBundleCategory.Character, Item = (int)Characters.Borlan, Quantity = 1 }] }];
    }
}
