using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Meta.Economy;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Events;
using Protocol.Generator;
using Quillon;
using Server.Accounts;
using Server.Game;
using Server.Rules;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A live event from its announcement to its end, by a calendar of the test's own.</summary>
public sealed class LiveEventTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.Start();

    private Account Account => m_game.Server.Accounts.Find(AccountManager.AccountId)!;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void An_event_is_announced_counts_pays_and_vanishes()
    {
        var rings = new EventRun(m_game.Server.Game.Online.Calendar.Runs[0].Event, AfterHours: 0);
        m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now).AddHours(1), 24 * 365, [rings]);
        Assert.True(m_game.Connect());
        EventManager events = EventManager.Instance!;
        Assert.True(m_game.RunUntil(() => events.GetEventInstances().Count == 1));
        EventInstance one = events.GetEventInstances()[0];
        Assert.Equal((EventInstanceStates.Intro, true, false, true), (one.State, one.IsRestricted, one.IsVisible, one.HasRestriction));
        Account.State.Resource(Tarvo.Enums.Resources.Level).Amount = 3;
        Pass(TimeSpan.FromHours(2));
        Assert.True(m_game.RunUntil(() => one.IsEnrolledOnServer || !Ask()));
        Assert.Equal((EventInstanceStates.Running, true, EventVisualType.Progress), (one.State, one.IsVisible, one.GetVisualType()));
        Assert.True(m_game.RunUntil(() => events.GetNotificationInfo(out _) == EventNotificationType.Started));

        m_game.ChangeSilently(_ => EventRules.Count(new Call(m_game.Server, Account), _ => 450));
        Assert.True(m_game.RunUntil(() => one.Score == 450 || !Ask()));
        Assert.Equal((2, 2000), (one.GetRewardNumberToClaim(), one.Target));
        List<ContentReceived?> contents = [];
        one.ClaimAllRewards(contents.Add);
        one.ClaimAllRewards(contents.Add);
        Assert.True(m_game.RunUntil(() => contents.Count == 2));
        Assert.Equal((true, null, false), (contents[0]!.GatchaCardDeltas.Count > 0, contents[1], one.HasRewardToClaim()));

        // the game itself finds out what the end has brought
        Pass(TimeSpan.FromHours(96));
        Assert.True(m_game.RunUntil(() => one is { State: EventInstanceStates.Finished, RequestServerSync: false }));
        Pass(TimeSpan.FromDays(10));
        Assert.True(m_game.RunUntil(() => events.GetEventInstances().Count == 0 || !Ask()));
        Assert.Equal((EventNotificationType)0, events.GetNotificationInfo(out _));
    }

    [Fact]
    public void An_event_in_several_parts_changes_the_races_in_another_way_each_day()
    {
        EventInstance one = Begin("SeasonFinale");
        List<string> days = [];
        for (int day = 0; day < 3; day++)
        {
            Assert.True(m_game.RunUntil(() => one.IsEnrolledOnServer || !Ask()));
            var card = new SceneObject("event").AddComponent<ViewEventInstance>();
            card.Setup(new ViewEventInstanceParameters(one));
            days.Add($"{EventManager.Instance!.ActiveGameplayModifiers.Single()} {card.EventName}: {card.ChangeText.Value.Split(' ')[0]}");
            Pass(TimeSpan.FromDays(1));
        }
        Assert.Equal(["SpeedGates Finale: speed gates: New", "GrimbotBlast Finale: Grimbots: New", "Collectables Finale: lost cogs: Ends"], days);
    }

    [Fact]
    public void Whoever_has_the_driver_of_the_finale_is_promised_something_else()
    {
        EventInstance one = Begin("SeasonFinale");
        Assert.Equal(StoreBundles.CharacterIdolNoctel, one.NextProgressOnEndRewardToDisplay);
        m_game.Change(_ => Belongings.GiveDriver(new Call(m_game.Server, Account), Characters.IdolNoctel));
        Assert.True(m_game.RunUntil(() => one.NextProgressOnEndRewardToDisplay == StoreBundles.EventMilestone5));
    }

    [Fact]
    public void An_event_with_a_price_is_seen_until_it_vanishes_also_by_those_who_have_not_paid()
    {
        EventInstance one = Begin("HitsCup");
        m_game.Change(static state => state.Tier = Tiers.Tier2);
        Assert.True(m_game.RunUntil(() => one.IsForSale || !Ask()));
        Assert.True(one.IsVisible);
        Pass(TimeSpan.FromHours(96));
        Assert.True(m_game.RunUntil(() => one.State == EventInstanceStates.Finished));
        Assert.Equal((true, false), (one.IsVisible, one.IsForSale));
        Assert.Equal((EventNotificationType)0, EventManager.Instance!.GetNotificationInfo(out _));      // that it had begun is no news any more
    }

    [Fact]
    public void What_an_event_has_brought_just_before_its_end_calls_until_it_is_collected()
    {
        EventInstance one = Begin("FriendsDays");
        EventManager events = EventManager.Instance!;
        Assert.True(m_game.RunUntil(() => one.IsEnrolledOnServer || !Ask()));
        foreach (int races in new[] { 3, 6 })
        {
            m_game.Change(_ => EventRules.Count(new Call(m_game.Server, Account), _ => races));
            m_game.Frames(120);
            events.ClearEventNotifications();                               // the player looks at the first reward, and then wins the second one
        }
        Pass(TimeSpan.FromHours(96));
        Assert.True(m_game.RunUntil(() => one is { State: EventInstanceStates.Finished, RequestServerSync: false }));
        Assert.Equal((EventNotificationType.RewardAvailable, false), (events.GetNotificationInfo(out _), one.IsOver));
        one.ClaimAllRewards();
        Assert.True(m_game.RunUntil(() => one.IsOver));
        Assert.Equal((EventNotificationType)0, events.GetNotificationInfo(out _));
    }

    [Fact]
    public void An_event_opens_a_shelf_and_closes_another()
    {
        Events type = m_game.Server.Game.Online.Calendar.Runs[0].Event;
        m_game.Server.Calendar = m_game.Server.Calendar with { Runs = [] };
        Assert.True(m_game.Connect());
        Rule(m_game.Server.Game.Definitions);
        Rule(DataManager.GameDefinitions!);
        GameDefinitionsLoader.Load(DataManager.GameDefinitions!);
        Account.State.Resource(Tarvo.Enums.Resources.Level).Amount = 3;
        Account.State.Resource(Tarvo.Enums.Resources.HardCurrencyA).Amount = 10_000;
        Account.State.Resource(Tarvo.Enums.Resources.SoftCurrencyA).Amount = 100_000;
        Assert.Equal(["patterns"], OpenOf("frames", "patterns"));
        Assert.Equal((false, true), (Buy("frames", 0), Buy("patterns", 0)));

        m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now).AddHours(-1), 24 * 365, [new EventRun(type, AfterHours: 0)]);
        Assert.True(m_game.RunUntil(() => (OpenOf("frames", "patterns") is ["frames"] && EventManager.Instance!.GetEventInstances()[0].IsEnrolledOnServer) || !Ask()));
        Assert.Equal((true, false), (Buy("frames", 0), Buy("patterns", 1)));

        void Rule(ClientDataApi.GameDefinitions definitions)
        {
            Array.Find(definitions.StoreLayout!, shelf => shelf!.StoreSection == "frames")!.EventOnly = true;
            ClientDataApi.EventDefinition definition = Array.Find(definitions.Events!, one => one!.Event == type)!;
            definition.EventEffects =
            [
                .. definition.EventEffects!,
                new ClientDataApi.EventEffect { EventEffectType = EventEffectTypes.EnableStoreLayout, StoreLayout = "frames" },
                new ClientDataApi.EventEffect { EventEffectType = EventEffectTypes.DisableStoreLayout, StoreLayout = "patterns" },
            ];
        }

        static string[] OpenOf(params string[] sections) => [.. StoreManager.GetActiveStoreBundleLayoutDefinitions().Select(one => one.LayoutDefinition.StoreSection).Where(sections.Contains)];

        bool Buy(string section, int place)
        {
            StoreBundles offer = Array.Find(DataManager.GameDefinitions!.StoreLayout!, shelf => shelf!.StoreSection == section)!.Content![place];
            List<bool> bought = [];
            StoreManager.PurchaseStoreBundle(offer, content => bought.Add(content is not null));
            Assert.True(m_game.RunUntil(() => bought.Count > 0));
            return bought[0];
        }
    }

    [Fact]
    public void What_all_have_reached_together_is_asked_for_while_somebody_looks()
    {
        m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now).AddHours(-1), 24 * 365, [m_game.Server.Game.Online.Calendar.Runs[0]]);
        Assert.True(m_game.Connect());
        Account.State.Resource(Tarvo.Enums.Resources.Level).Amount = 3;
        Assert.True(m_game.RunUntil(() => EventManager.Instance!.GetEventInstances() is [{ IsEnrolledOnServer: true }] || !Ask()));
        Account.State.Events!.Single()!.Score = 600;
        var one = (CommunityEventInstance)EventManager.Instance!.GetEventInstances()[0];
        var shown = new SceneObject("event").AddComponent<ViewCommunityEventInstance>();
        shown.Setup(new ViewEventInstanceParameters(one));
        Assert.True(m_game.RunUntil(() => shown.Contribution.Value.StartsWith("600/", StringComparison.Ordinal)));
        Assert.Equal((true, true, true), (shown.IsShared.Value, shown.IsKnown.Value, shown.ContributionShare.Value > 0));

        // somebody else has driven a race
        m_game.Server.Accounts.Add(new StateServerApi.PlayerState { Events = [new StateServerApi.PlayerEventState { EventId = one.EventId, Score = 150 }] }, m_game.Server.Clock.Now);
        Assert.True(m_game.RunUntil(() => shown.Total.Value == "750"));
    }

    [Fact]
    public void An_event_shows_once_its_content_has_come_and_never_without()
    {
        Events[] types = [.. m_game.Server.Game.Online.Calendar.Runs.Select(run => run.Event).Distinct().Take(2)];
        m_game.Server.Calendar = m_game.Server.Calendar with { Runs = [] };
        Assert.True(m_game.Connect());
        Account.State.Resource(Tarvo.Enums.Resources.Level).Amount = 3;
        string folder = Path.Combine(Paths.Shipped, "AssetBundles", PlatformUtils.GetActivePlatformIdentifier(), "test_party");
        Directory.CreateDirectory(folder);
        try
        {
            foreach ((Events type, string bundle) in types.Zip(["test_party", "test_gone"]))
            {
                Array.Find(DataManager.GameDefinitions!.Events!, one => one!.Event == type)!.AssetBundle = bundle;
            }
            GameDefinitionsLoader.Load(DataManager.GameDefinitions!);
            m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now).AddHours(-1), 24 * 365, [.. types.Select(type => new EventRun(type, AfterHours: 0))]);
            EventManager events = EventManager.Instance!;
            Assert.True(m_game.RunUntil(() => events.GetEventInstances() is { Count: 2 } both && both.Any(one => one.IsVisible) || !Ask()));
            m_game.Frames(300);
            Assert.Equal(types[0], Assert.Single(events.GetEventInstances(), one => one.IsVisible).Definition.EventType);
        }
        finally
        {
            Directory.Delete(folder);
        }
    }

    /// <summary>The player has reached level 3, and this event has been running for an hour.</summary>
    private EventInstance Begin(string name)
    {
        m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now).AddHours(-1), 24 * 365, [new EventRun((Events)Hashes.OfMember(name), AfterHours: 0)]);
        Assert.True(m_game.Connect());
        m_game.Change(static state => state.Resource(Tarvo.Enums.Resources.Level).Amount = 3);
        Assert.True(m_game.RunUntil(static () => EventManager.Instance!.GetEventInstances().Count == 1));
        return EventManager.Instance!.GetEventInstances()[0];
    }

    private void Pass(TimeSpan time)
    {
        m_game.Server.Clock.Advance(time);
        ServerTime.RefreshServerTime();
    }

    /// <summary>Lets the game ask for news; true.</summary>
    private static bool Ask()
    {
        if (!RESTQueue.CallInProgress)
        {
            PlayerStateManager.Instance!.DoGetNewUpdates();
        }
        return true;
    }
}
