using Protocol.Generator;
using Server.Accounts;
using Server.Game;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>Live events, seasons and long-term goals, by a calendar of the test's own.</summary>
public sealed class CalendarTests : IAsyncLifetime
{
    private readonly TemporaryFolder m_folder = new();
    private GameServer m_server = null!;
    private Visitor m_anna = null!;
    private Visitor m_ben = null!;

    /// <summary>The event in which all collect rings.</summary>
    private Events Rings => m_server.Game.Online.Calendar.Runs[0].Event;

    private PlayerState State => m_server.Accounts.Find(m_anna.AccountId)!.State;

    private PlayerEventState Part => State.Events!.Single()!;

    public async ValueTask InitializeAsync()
    {
        m_server = await GameServer.Start(m_folder.Path, seed: 1);
        // the event began an hour ago
        m_server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_server.Clock.Now).AddHours(-1), 24 * 365, [new EventRun(Rings, 0)]);
        m_anna = await Visitor.Enter(m_server, "Anna");
        m_ben = await Visitor.Enter(m_server, "Ben");
    }

    public async ValueTask DisposeAsync()
    {
        m_anna.Dispose();
        m_ben.Dispose();
        await m_server.DisposeAsync();
        m_folder.Dispose();
    }

    [Fact]
    public void There_is_one_event_at_any_time_and_each_counts_something()
    {
        (OnlineSettings online, int end) = (m_server.Game.Online, 0);
        foreach (EventRun run in online.Calendar.Runs)
        {
            ClientDataApi.EventDefinition[] parts = [.. m_server.Game.Definitions.Events!.Where(one => one!.Event == run.Event || one.ParentEvent == run.Event)!];
            Assert.Equal((end, true), (run.AfterHours, parts.Any(part => online.Events.ContainsKey(part.Event))));
            end += (int)parts.Single(part => part.Event == run.Event).DurationHours;
        }
        Assert.Equal(online.Calendar.RepeatHours, end);
    }

    [Fact]
    public async Task An_event_takes_players_in_counts_their_races_and_pays_each_step_once()
    {
        Assert.Null(m_anna.State.Events);
        foreach (Visitor player in new[] { m_anna, m_ben })
        {
            PlayerState state = m_server.Accounts.Find(player.AccountId)!.State;
            state.Resource(Resources.Level).Amount = 3;
            Assert.Equal(Rings, player.State.Events!.Single()!.Event);
            EventRules.Count(new Call(m_server, m_server.Accounts.Find(player.AccountId)!), statistic => statistic == "Collected.Rings" ? 450 : 0);
        }
        Assert.Equal((450, 2, false), (Part.Score, Part.Rewards!.Length, Part.RewardsFinalised));
        // one that the game no longer knows stops nothing
        State.Events = [new PlayerEventState { Type = "gone", EventId = "gone", Event = (Events)1, Start = 1, End = long.MaxValue, RewardsFinalised = true }, .. State.Events!];
        EventRules.Count(new Call(m_server, m_server.Accounts.Find(m_anna.AccountId)!), _ => 0);
        State.Events = State.Events[1..];
        var claim = new EventRewardClaim { EventId = Part.EventId, RewardIds = [61, 62] };
        Assert.NotEmpty((await m_anna.Do("/EventRewardClaim", claim, UpdateTypes.EventsClaim)).Updates!.Last()!.Delta!.LastChest!.Cards!);
        await m_anna.Fail("/EventRewardClaim", claim, ErrorCodes.EventRewardClaimAlreadyClaimed);
        await m_anna.Fail("/EventRewardClaim", new EventRewardClaim { EventId = Part.EventId, RewardIds = [63] }, ErrorCodes.EventRewardClaimNotFound);
        Result totals = await m_anna.Ask("/EventGetMetadata", new EventGetMetadataRequest { EventIds = [Part.EventId] });
        Assert.Equal("""{"TotalContribution":900}""", totals.EventGetMetadataResult!.Events!.Single()!.Metadata);

        m_server.Clock.Advance(TimeSpan.FromHours(96));
        await m_anna.Do("/EventSync", new PlayerStateRefreshRequest(), UpdateTypes.EventsSync);
        // what all have reached together pays, too
        Assert.Equal((true, 71), (Part.RewardsFinalised, Part.Rewards.Last()!.RewardId));
        m_server.Clock.Advance(TimeSpan.FromDays(10));
        Assert.Empty((await m_anna.Login()).State!.Events ?? []);
    }

    [Theory]
    [InlineData(Tiers.Tier3, StoreBundles.EventMilestone2)]
    [InlineData(Tiers.Tier4, StoreBundles.EventMilestone3)]
    public async Task An_event_pays_by_the_group_of_leagues_in_which_one_entered(Tiers league, StoreBundles second)
    {
        Events cup = m_server.Game.Definitions.Events!.Single(one => one!.Segments is { Length: > 0 })!.Event;
        m_server.Calendar = m_server.Calendar with { Runs = [new EventRun(cup, 0)] };
        State.Tier = league;
        await m_anna.Do("/EventEnrolCustom", new EventCustomEnrol { EventId = EventCalendarRules.Runs(new Call(m_server, m_server.Accounts.Find(m_anna.AccountId)!)).Single().EventId }, UpdateTypes.EventsEnrol);
        State.Tier = Tiers.Tier10;
        EventRules.Count(new Call(m_server, m_server.Accounts.Find(m_anna.AccountId)!), static _ => 20);
        Assert.Equal([StoreBundles.EventMilestone1, second], Part.Rewards!.Select(static one => one!.StoreBundleId));
    }

    [Fact]
    public async Task What_was_earned_in_an_event_is_paid_whenever_one_comes_back()
    {
        foreach (Visitor player in new[] { m_anna, m_ben })
        {
            m_server.Accounts.Find(player.AccountId)!.State.Resource(Resources.Level).Amount = 3;
            Assert.Single(player.State.Events!);
            EventRules.Count(new Call(m_server, m_server.Accounts.Find(player.AccountId)!), statistic => statistic == "Collected.Rings" ? 300 : 0);
        }
        m_server.Clock.Advance(TimeSpan.FromDays(20));
        await m_ben.Login();
        m_server.Clock.Advance(TimeSpan.FromDays(20));
        int coins = State.Resource(Resources.SoftCurrencyA).Amount;
        PlayerState first = (await m_anna.Login()).State!, second = (await m_anna.Login()).State!;
        // 150 rings of one's own bring coins, 500 of both together a box, although Ben was paid long ago
        Assert.Equal([61, 71], second.ClientNotifications!.Where(one => one!.ClientNotificationCategory == ClientNotificationCategory.EventRewards).Select(one => one!.Payload));
        Assert.InRange(first.Resource(Resources.SoftCurrencyA).Amount, coins + 100, int.MaxValue);
        Assert.Equal((first.Resource(Resources.SoftCurrencyA).Amount, 0), (second.Resource(Resources.SoftCurrencyA).Amount, second.Events!.Length));
    }

    [Fact]
    public async Task An_event_goes_on_to_its_end_when_a_new_version_has_another_calendar()
    {
        State.Resource(Resources.Level).Amount = 3;
        string began = m_anna.State.Events!.Single()!.EventId!;
        EventRules.Count(new Call(m_server, m_server.Accounts.Find(m_anna.AccountId)!), static _ => 450);
        Assert.Equal(450, m_anna.State.Events!.Single()!.Score);
        await m_server.DisposeAsync();

        // nothing of the calendar that the game ships with begins at such an hour
        m_server = await GameServer.Start(m_folder.Path, seed: 1);
        // and a step that was at 2,000 is nearer
        Array.Find(m_server.Game.Definitions.RewardScheduleItems!, static step => step!.RewardId == 63)!.Requirement = 440;
        (m_anna, m_ben) = (await Visitor.Enter(m_server, "Anna"), await Visitor.Enter(m_server, "Ben"));
        Assert.Equal([61, 62, 63], Part.Rewards!.Select(static one => one!.RewardId));
        m_server.Accounts.Find(m_ben.AccountId)!.State.Resource(Resources.Level).Amount = 3;
        Assert.Equal((began, began), (m_anna.State.Events!.Single()!.EventId, m_ben.State.Events!.Single()!.EventId));
        EventRules.Count(new Call(m_server, m_server.Accounts.Find(m_ben.AccountId)!), static _ => 100);

        m_server.Clock.Advance(TimeSpan.FromHours(96));
        Assert.Contains(m_anna.State.Events!, one => one!.EventId == began && one.Rewards!.Any(static reward => reward!.RewardId == 71));
        Assert.Equal([71], RewardsOfBen());
        // a step that comes nearer when the event is over, but still shown, is reached, too, and pays once
        Array.Find(m_server.Game.Definitions.RewardScheduleItems!, static step => step!.RewardId == 61)!.Requirement = 90;
        Assert.Equal([71, 61], RewardsOfBen());
        var claim = new EventRewardClaim { EventId = began, RewardIds = [61] };
        await m_ben.Do("/EventRewardClaim", claim, UpdateTypes.EventsClaim);
        await m_ben.Fail("/EventRewardClaim", claim, ErrorCodes.EventRewardClaimAlreadyClaimed);
        Assert.Equal([71, 61], RewardsOfBen());
        m_server.Clock.Advance(TimeSpan.FromDays(7));
        Assert.DoesNotContain((await m_anna.Login()).State!.Events!, one => one!.EventId == began);

        IEnumerable<int> RewardsOfBen() => m_ben.State.Events!.Single(one => one!.EventId == began)!.Rewards!.Select(static one => one!.RewardId);
    }

    [Fact]
    public async Task A_driver_at_the_end_of_an_event_comes_to_all_who_have_raced_for_it_and_something_else_to_those_who_have_him()
    {
        m_server.Calendar = m_server.Calendar with { Runs = [new EventRun((Events)Hashes.OfMember("SeasonFinale"), 0)] };
        using Visitor cleo = await Visitor.Enter(m_server, "Cleo");
        List<string> rewards = [];
        foreach ((Visitor player, int score) in new[] { (m_anna, 1), (m_ben, 0), (cleo, 49) })
        {
            Account account = m_server.Accounts.Find(player.AccountId)!;
            account.State.Resource(Resources.Level).Amount = 3;
            Assert.Single(player.State.Events!);
            account.State.Events![0]!.Score = score;
        }
        Belongings.GiveDriver(new Call(m_server, m_server.Accounts.Find(cleo.AccountId)!), Characters.IdolNoctel);
        m_server.Clock.Advance(TimeSpan.FromHours(72));
        foreach (Visitor player in new[] { m_anna, m_ben, cleo })
        {
            rewards.Add(string.Join(' ', player.State.Events![0]!.Rewards!.Where(static one => one!.EffectType == EventEffectTypes.ProgressOnEnd).Select(static one => one!.StoreBundleId)));
        }
        Assert.Equal(["CharacterIdolNoctel", "", "EventMilestone5"], rewards);

        // who does not collect it in time gets it all the same, and reads what it was
        m_server.Clock.Advance(TimeSpan.FromDays(10));
        Assert.Equal([141, -141], new[] { await m_anna.Login(), await cleo.Login() }.Select(static login =>
            login.State!.ClientNotifications!.Last(static one => one!.ClientNotificationCategory == ClientNotificationCategory.EventRewards)!.Payload));
        Assert.True(State.Owns(Characters.IdolNoctel));
    }

    /// <param name="ahead">The days by which it was wrong at last.</param>
    /// <param name="season">The one that it was then.</param>
    [Theory]
    [InlineData(500, 18)]
    [InlineData(128, 5)]
    public void A_clock_that_was_wrong_costs_no_season(int ahead, int season)
    {
        int most = m_server.Game.Settings.SeasonProgressRequirement;
        State.Tier = Tiers.Tier10;
        Assert.Equal((4, 0), Look(100));
        State.Seasons!.Current!.Progress = most - 1;
        Assert.Equal([(3, most - 1), (4, most - 1)], [Look(60), Look(100)]);
        Assert.Equal([(season, 0), (4, most - 1)], [Look(ahead), Look(100)]);
        State.Seasons.Current.Progress = most;
        Assert.Equal((5, 0), Look(128));
        Assert.Equal(ChestStatus.Unlocked, State.Chest(ChestOrigin.Season).Status);

        (int Season, int Races) Look(int daysSinceTheFirst)
        {
            m_server.Calendar = m_server.Calendar with { Start = DateTimeOffset.FromUnixTimeMilliseconds(m_server.Clock.Now).AddDays(-daysSinceTheFirst) };
            SeasonState season = m_anna.State.Seasons!.Current!;
            return (season.Season, season.Progress);
        }
    }

    /// <summary>The fourth season is from day 84 to day 111, and it is day 100 when the clock goes wrong.</summary>
    /// <param name="before">Races in the season until then; 30 are all.</param>
    /// <param name="wrong">The day that the clock shows.</param>
    /// <param name="meanwhile">Races while it does.</param>
    /// <param name="right">The day when it is right again.</param>
    /// <param name="after">Races that the player has then, with what has come meanwhile, and the boxes that have come for seasons.</param>
    /// <param name="more">Races from then on to the season's end.</param>
    /// <param name="next">The day when the player sees the next season.</param>
    /// <param name="boxes">All boxes for seasons until then.</param>
    [Theory]
    [InlineData(30, 70, 0, 101, "4: 30, 0 boxes", 0, 113, 1)]               // behind
    [InlineData(30, 70, 5, 101, "4: 35, 0 boxes", 30, 113, 1)]
    [InlineData(20, 70, 5, 101, "4: 25, 0 boxes", 5, 113, 1)]
    [InlineData(20, 70, 10, 101, "4: 0, 1 boxes", 29, 113, 1)]              // complete by either clock, and paid by the first
    [InlineData(30, 70, 0, 130, "5: 0, 1 boxes", 0, 141, 1)]                // the season is over meanwhile
    [InlineData(30, 70, 0, 90, "4: 0, 1 boxes", 29, 113, 1)]                // behind for good
    [InlineData(30, -20_000, 0, 101, "4: 30, 0 boxes", 0, 113, 1)]          // in 1970
    [InlineData(20, -20_000, 5, 101, "4: 25, 0 boxes", 4, 113, 0)]
    [InlineData(30, 128, 0, 101, "4: 30, 1 boxes", 29, 113, 1)]             // ahead: the box comes early, and once
    [InlineData(30, 128, 0, 101, "4: 30, 1 boxes", 29, 135, 1)]
    [InlineData(29, 128, 0, 101, "4: 29, 0 boxes", 1, 135, 1)]
    [InlineData(20, 128, 10, 101, "4: 30, 0 boxes", 0, 113, 1)]
    [InlineData(20, 128, 10, 101, "4: 30, 0 boxes", 0, 135, 1)]
    [InlineData(0, 4000, 30, 101, "4: 30, 0 boxes", 0, 113, 1)]
    [InlineData(30, 4000, 30, 101, "4: 60, 1 boxes", 0, 113, 2)]
    public void A_season_outlives_a_clock_that_is_wrong_for_a_while(int before, int wrong, int meanwhile, int right, string after, int more, int next, int boxes)
    {
        State.Tier = Tiers.Tier10;
        int today = 0;
        Look(85);
        Look(100, before);
        Look(wrong, meanwhile);
        Assert.Equal(after, Look(right));
        Look(right, more);
        Assert.EndsWith($" {boxes} boxes", Look(next));
        Assert.Equal(right < 112 ? 5 : 6, State.Seasons!.Current!.Season);

        string Look(int day, int races = 0)
        {
            m_server.Clock.Advance(TimeSpan.FromDays(day - today));
            today = day;
            SeasonState season = m_anna.State.Seasons!.Current!;
            Account account = m_server.Accounts.Find(m_anna.AccountId)!;
            for (int i = 0; i < races; i++)
            {
                SeasonRules.Count(new Call(m_server, account));
            }
            int boxes = account.WaitingChests.Count(chest => chest.Place == ChestOrigin.Season) + (State.Chest(ChestOrigin.Season).Status == ChestStatus.Unlocked ? 1 : 0);
            return $"{season.Season}: {season.Progress}, {boxes} boxes";
        }
    }

    /// <summary>Earlier servers renamed it while their clock was behind, and kept the number that it had had.</summary>
    [Theory]
    [InlineData(-700)]
    [InlineData(1)]
    public void A_complete_season_that_an_earlier_server_has_renamed_has_its_number_again(int renamed)
    {
        State.Tier = Tiers.Tier10;
        m_server.Clock.Advance(TimeSpan.FromDays(100));
        SeasonState season = m_anna.State.Seasons!.Current!;
        State.Seasons!.Current = new SeasonState { Season = renamed, Progress = 30, LastChangeTime = season.LastChangeTime };
        m_server.Accounts.Find(m_anna.AccountId)!.LaterSeason = season.Season;
        season = m_anna.State.Seasons!.Current!;
        Assert.Equal((4, 30), (season.Season, season.Progress));
        Assert.NotEqual(ChestStatus.Unlocked, State.Chest(ChestOrigin.Season).Status);
    }

    [Fact]
    public async Task A_season_pays_for_enough_races_and_turns_trophies_beyond_the_last_league_into_prestige()
    {
        State.Tier = Tiers.Tier10;
        State.Resource(Resources.Trophies).Amount = 8000;
        State.Seasons!.Current!.Progress = m_server.Game.Settings.SeasonProgressRequirement - 1;
        SeasonRules.Count(new Call(m_server, m_server.Accounts.Find(m_anna.AccountId)!));
        Assert.Equal(8000, State.Seasons.Current.Score);
        m_server.Clock.Advance(TimeSpan.FromDays(29));
        Result result = await m_anna.Ask("/SeasonRefresh", new RefreshSeasonRequest());
        ClientDataApi.SeasonSchedule schedule = ClientDataApi.SeasonSchedules.decode(result.SeasonSchedules!).Schedules!.Single()!;
        Assert.Equal((2, 2, 1), (schedule.Season, State.Seasons.Current!.Season, State.Seasons.Previous!.Season));
        Assert.InRange(schedule.End, m_server.Clock.Now, m_server.Clock.Now + (28L * 24 * 3_600_000));
        Assert.Equal((7500, 500), (State.Resource(Resources.Trophies).Amount, State.Resource(Resources.Prestige).Amount));
        Assert.Equal([true, true, false], new[] { ProfileItem.Prestige1, ProfileItem.Prestige2, ProfileItem.Prestige3 }.Select(State.Owns));
        await m_anna.Do("/ChestsOpenChest", new OpenChestRequest { ChestOrigin = ChestOrigin.Season }, UpdateTypes.OpenChest);
        Assert.Equal(
            [ClientNotificationCategory.SeasonRewardEarned, ClientNotificationCategory.SeasonResult, ClientNotificationCategory.SeasonPrestigeEarned, ClientNotificationCategory.SeasonStarted],
            State.ClientNotifications!.Select(one => one!.ClientNotificationCategory).Where(one => $"{one}".StartsWith("Season", StringComparison.Ordinal)));
    }

    [Fact]
    public void An_event_is_done_once_with_the_last_of_its_steps()
    {
        State.Resource(Resources.Level).Amount = 3;
        Assert.Single(m_anna.State.Events!);
        int last = m_server.Game.Definitions.RewardScheduleItems!.Where(step => step!.RewardSchedule == 6).Max(step => step!.Requirement);
        int[] done = [.. new[] { last - 1, last, last + 100 }.Select(score =>
        {
            Part.Score = score;
            return m_anna.State.Counter(Counters.CommunityChallengesClaimed).Value;
        })];
        Assert.Equal([0, 1, 1], done);
    }

    [Fact]
    public void Each_stage_of_a_long_way_pays_once()
    {
        State.Counter(Counters.RacesRun).Value = 25;
        Assert.Equal((25, 2), (m_anna.State.ProgressionReward(ProgressionReward.RacesCompletedBadgeReward).Progress, State.ProgressionReward(ProgressionReward.RacesCompletedBadgeReward).CompletedTiers));
        Assert.Equal(2, m_anna.State.Cards(ProfileItem.RacesCompletedBadge, GachaCardType.ProfileBadge).Level);
    }
}
