using Protocol.Generator;
using RaceServerAPI;
using Server.Accounts;
using Server.Game;
using Server.Races;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>Finding a race, driving it, and what it brings.</summary>
public sealed class RaceTests : VisitedServer
{
    [Fact]
    public async Task A_won_race_pays_at_once_and_counts_for_quests()
    {
        // quests count once they are seen
        m_server.Accounts.Find(m_anna.AccountId)!.State.Resource(Resources.Level).Amount = 2;
        PlayerState before = m_anna.State;
        QuestState quest = m_server.Accounts.Find(m_anna.AccountId)!.State.Quest(QuestSlot.Slot1);
        (quest.Quest, quest.Progress) = (Quests.VeryEasyCapsulesCollected, 14);
        using var driver = new Driver(m_server, m_anna);
        Task race = driver.Drive(RaceMode.Team2P, [120, 123, 121], Count(12, "Collected", "Rings"), Count(7, "Collide", "PowerupBox", "Online.Team2P"), Count(1_000_000, "Activated", "BoostSpeed"),
            Count(3, "Hit", "ProjectileRocket"), Count(4, "Collected", "Gifts"));
        m_server.Clock.Advance(TimeSpan.FromSeconds(5));
        await race;
        Assert.Equal([0, 2, 1, 3, 4, 5], driver.Result!.PlayerResults!.Select(result => result!.Position));
        Assert.Equal(PlayerSetupType.AIControlled, driver.Race.Players![3]!.SetupType);

        PlayerStateUpdate update = (await m_anna.Ask("/PlayerGetUpdates", new GetUpdatesRequest())).StateUpdates!.Single(one => one!.UpdateType == UpdateTypes.RaceResultFirst)!;
        PlayerStateDelta set = update.Updates![1]!.Delta!;
        // the first win of a day counts double, as the game was told before
        Assert.Equal((60, true, 1), (update.Updates[0]!.Delta!.Resources!.Single(one => one!.Type == Resources.Trophies)!.Amount, set.IsLastTrophyRaceRewardDoubled, set.DoubleTrophyRaceRewardCount));
        // for the win, for the team-mates behind it, and for rings
        Assert.Equal(34 + 6 + 4 + 2, update.Updates[0]!.Delta!.Resources!.Single(one => one!.Type == Resources.SoftCurrencyA)!.Amount);
        Assert.Equal((ChestOrigin.VictorySlot1, ChestStatus.Locked, ChestCategory.Gold), (set.Chests!.Single()!.Type, set.Chests!.Single()!.Status, set.Chests!.Single()!.ChestCategory));
        Assert.Equal((QuestStatus.Complete, 20), (set.Quests!.First()!.Status, set.Quests!.First()!.Progress));
        Assert.Equal(Tiers.Tier1, set.Tier);

        PlayerState after = m_anna.State;
        Assert.Equal(30 + 9 + 12, after.Resource(Resources.XP).Amount - before.Resource(Resources.XP).Amount);
        // the three go together, which doubles it
        Assert.Equal([24, 8, 10], driver.Race.Players.Take(3).Select(racer => after.Character(racer!.Character).Rank!.Xp));
        Assert.InRange(after.Counter(Counters.GlimletsActivated).Value, 1, 400);
        Assert.Equal(
            (3, 3, 4, 46),
            (after.Glimlet(Glimlet.ProjectileRocket).EffectTriggered, after.Counter(Counters.GlimletHits).Value, after.Counter(Counters.CapsuleGiftsReceived).Value, after.Counter(Counters.TotalSoftCurrencyAEarned).Value));
    }

    /// <summary>Every team that goes together doubles what its drivers learn; the perk doubles the player's experience as well, and no coins.</summary>
    [Theory]
    [InlineData(Characters.Zephro, Characters.Flimmo, Characters.Lirra, 12, 51)]
    [InlineData(Characters.Zephro, Characters.Flimmo, Characters.Pimblet, 24, 51)]
    [InlineData(Characters.Lirra, Characters.Kestra, Characters.Quessil, 24, 102)]
    public async Task Quick_learners_bring_twice_the_experience(Characters leader, Characters second, Characters third, int points, int experience)
    {
        PlayerState state = m_server.Accounts.Find(m_anna.AccountId)!.State;
        state.Resource(Resources.Level).Amount = 10;
        foreach ((SlotsCharacter? slot, Characters driver) in state.CharacterLoadouts![0]!.CharacterSlots!.Zip([leader, second, third]))
        {
            slot!.Character = driver;
        }
        using var game = new Driver(m_server, m_anna);
        await game.Drive(RaceMode.Team2P, [120, 121, 122]);
        state = m_anna.State;
        Assert.Equal((points, experience, 44), (state.Character(leader).Rank!.Xp, state.Resource(Resources.XP).Amount, state.Counter(Counters.TotalSoftCurrencyAEarned).Value));
    }

    [Theory]
    [InlineData(0, 39, 63)]
    [InlineData(0, 63, 87)]
    [InlineData(10, 0, 0)]
    public async Task No_point_of_a_driver_is_lost_while_there_is_a_rank_to_reach(int rank, int before, int after)
    {
        m_server.Accounts.Find(m_anna.AccountId)!.State.Character(Characters.Zephro).Rank = new CharacterRank { Level = rank, Xp = before };
        using var game = new Driver(m_server, m_anna);
        await game.Drive(RaceMode.Team2P, [120, 121, 122]);
        Assert.Equal(after, m_anna.State.Character(Characters.Zephro).Rank!.Xp);
    }

    [Fact]
    public async Task Only_boxes_count_towards_the_limit_of_a_day()
    {
        PlayerState state = m_server.Accounts.Find(m_anna.AccountId)!.State;
        int limit = m_server.Game.Settings.VictoryChestDailyLimit;
        for (int i = 0; i < limit; i++)
        {
            await Win();                                                    // three of them find a free place
        }
        Assert.Equal(limit - 3, await CountBoxes(limit));
        m_server.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(1, await CountBoxes(1));

        async Task<int> CountBoxes(int wins)
        {
            int boxes = 0;
            for (; wins > 0; wins--)
            {
                state.Chest(ChestOrigin.VictorySlot1).Status = ChestStatus.Inactive;
                await Win();
                boxes += state.Chest(ChestOrigin.VictorySlot1).Status == ChestStatus.Locked ? 1 : 0;
            }
            return boxes;
        }
    }

    [Fact]
    public async Task A_lost_race_ends_a_winning_streak()
    {
        foreach ((int[] order, (int, int, int) counters) in new[] { ((int[])[0, 3], (1, 1, 1)), ([3, 0], (2, 1, 0)) })
        {
            var race = new RaceByHand(m_server, m_anna.AccountId);
            race.Start();
            race.Drive(0, 120);
            Array.ForEach(order, racer => race.Finish(0, racer));
            race.Pass(10);
            await RaceRules.Reward(m_server, race.Race);
            PlayerState state = m_anna.State;
            Assert.Equal(counters, (state.Counter(Counters.RacesRun).Value, state.Counter(Counters.RacesWon).Value, state.Counter(Counters.WinStreak).Value));
        }
    }

    /// <summary>Definitions change from one version of the game to the next.</summary>
    [Fact]
    public async Task A_quest_that_was_taken_out_costs_nobody_the_race_and_gives_its_place_to_another_one()
    {
        PlayerState state = m_server.Accounts.Find(m_anna.AccountId)!.State;
        state.Resource(Resources.Level).Amount = 2;
        state.Quest(QuestSlot.Slot1).Quest = (Quests)1;
        await Win();
        Assert.Equal(1, m_anna.State.Counter(Counters.RacesWon).Value);
        Assert.Contains(m_server.Game.Definitions.QuestDefinitions!, quest => quest!.Quest == m_anna.State.Quest(QuestSlot.Slot1).Quest);
    }

    /// <summary>Half of it would be in the account, but never in the game, which would wait for the rest.</summary>
    [Fact]
    public async Task A_race_of_which_something_cannot_be_given_brings_nothing_and_the_game_hears_of_it()
    {
        PlayerState before = m_anna.State;
        await Win(() => m_server.Accounts.Find(m_anna.AccountId)!.State.ActiveGlimletLoadout = 0);
        Assert.Equal(before.Resources!.Select(one => one!.Amount), m_anna.State.Resources!.Select(one => one!.Amount));
        PlayerStateUpdate update = (await m_anna.Ask("/PlayerGetUpdates", new GetUpdatesRequest())).StateUpdates!.Single(one => one!.UpdateType == UpdateTypes.RaceResultFirst)!;
        Assert.DoesNotContain(update.Updates!, part => part!.Delta!.Resources is not null);
    }

    [Fact]
    public async Task A_time_trial_pays_nothing_and_counts_as_driving_alone()
    {
        using (var first = new Driver(m_server, m_anna))                     // the first one of a week brings something
        {
            await first.Drive(RaceMode.TimeTrial1P, [150]);
        }
        m_server.Accounts.Find(m_anna.AccountId)!.State.Quest(QuestSlot.Slot1).Quest = Quests.VeryEasyRaces;
        PlayerState before = m_anna.State;
        using var driver = new Driver(m_server, m_anna);
        await driver.Drive(RaceMode.TimeTrial1P, [140], Count(12, "Collected", "Rings"), Count(3000, "Distance", "Driven"));

        PlayerState after = m_anna.State;
        Assert.Equal(before.Resources!.Select(one => (one!.Type, one.Amount)), after.Resources!.Select(one => (one!.Type, one.Amount)));
        Assert.Equal(before.Chests!.Select(one => one!.Status), after.Chests!.Select(one => one!.Status));
        Assert.Equal((0, 0, 2, 3000), (after.Quest(QuestSlot.Slot1).Progress, after.Counter(Counters.RacesWon).Value, after.Counter(Counters.TimeTrialsCompleted).Value, after.Counter(Counters.DistanceDriven).Value));
        Assert.Contains((await m_anna.Ask("/PlayerGetUpdates", new GetUpdatesRequest())).StateUpdates!, update => update!.UpdateType == UpdateTypes.RaceResultFirst);
    }

    [Fact]
    public async Task Who_has_driven_is_home_although_the_clock_of_the_game_is_wrong()
    {
        using var driver = new Driver(m_server, m_anna) { ClockAhead = 5000 };
        Task race = driver.Drive(RaceMode.TimeTrial1P, [140]);
        await driver.Left;
        m_server.Clock.Advance(TimeSpan.FromMinutes(11));
        await race;
        Assert.False(driver.Result!.PlayerResults!.Single()!.Dnf);
    }

    [Fact]
    public async Task Two_players_meet_and_the_second_loses_no_league()
    {
        using Visitor ben = await Visitor.Enter(m_server, "Ben");
        m_server.Accounts.Find(ben.AccountId)!.State.Resource(Resources.Trophies).Amount = 4;
        using Driver first = new(m_server, m_anna), second = new(m_server, ben) { Follows = first.Left };
        await Task.WhenAll(first.Drive(RaceMode.Team2P, [110, 111, 112]), second.Drive(RaceMode.Team2P, [120, 121, 122]));
        Assert.Equal([PlayerSetupType.NetworkControlled, PlayerSetupType.HumanControlled], new[] { first, second }.Select(one => first.Race.Players![second.Index == one.Index ? second.Index : first.Index]!.SetupType).Order().Reverse());
        Assert.Equal((60, 0), (m_anna.State.Resource(Resources.Trophies).Amount, ben.State.Resource(Resources.Trophies).Amount));
        Assert.Contains((await ben.Ask("/PlayerGetUpdates", new GetUpdatesRequest())).StateUpdates!, update => update!.UpdateType == UpdateTypes.RaceResultSecond);
    }

    [Theory]
    [InlineData(Tiers.Tier2, 0, false, 2)]
    [InlineData(Tiers.Tier3, 0, false, 1)]
    [InlineData(Tiers.Tier0, 1, false, 1)]
    [InlineData(Tiers.Tier0, 0, true, 1)]
    public async Task Players_meet_who_are_about_as_good_and_whose_games_understand_and_await_each_other(Tiers league, int version, bool loadsTooLong, int players)
    {
        using Visitor ben = await Visitor.Enter(m_server, "Ben"), eva = await Visitor.Enter(m_server, "Eva");
        Account account = m_server.Accounts.Find(ben.AccountId)!;
        (account.State.Tier, account.LoadsTooLong) = (league, loadsTooLong);
        await Search(m_anna);
        StartRaceResult found;
        for (found = await Search(ben, version); !found.Success; found = await Search(ben, version, found.MatchmakingToken))
        {
            m_server.Clock.Advance(TimeSpan.FromSeconds(2));
        }
        Assert.Equal(players, m_server.Races.Find(found.Id!)!.Setup.Teams.Count(team => !team.IsComputer));
        // the next one races with who is left over, and waits for nobody who is in a race
        Assert.True((await Search(eva)).Success);
    }

    [Fact]
    public async Task Five_courses_are_there_from_the_start_and_all_come_once_before_one_comes_again()
    {
        var courses = new List<string>();
        while (courses.Count < 20)
        {
            StartRaceResult found = await Search(m_anna);
            Assert.True(found.Success);
            courses.Add(m_server.Races.Find(found.Id!)!.Setup.Track);
        }
        Assert.All(courses.Chunk(5), round => Assert.Equal(5, round.Distinct().Count()));
        Assert.DoesNotContain(courses.Zip(courses.Skip(1)), pair => pair.First == pair.Second);
    }

    /// <summary>Leaders of some teams carry two power-ups, and a game that comes back hears what is left of them.</summary>
    [Fact]
    public void What_a_racer_carries_behind_moves_up_when_the_first_is_used()
    {
        PlayerPowerup[] cards = [new() { Type = PowerupServerMapping.ProjectileMine }];
        var referee = new Referee(m_server.Game.Definitions, m_server.Chance, [new PlayerInformation { PlayerPowerups = cards }, new PlayerInformation()], []);
        RunningPlayerResynchronise Holds() => referee.Holdings.Players![0]!;
        foreach (int place in (int[])[0, -1])
        {
            referee.Judge(new PlayerAction { ActionType = ActionType.PowerupCollect, IntParams = [place, -1 - place] }, 0);
        }
        for (int left = 2; left >= 0; left--)
        {
            Assert.Equal((left > 0, left > 1), (Holds().SpawnNumber > 0, Holds().SecondaryPowerup != 0));
            referee.Judge(new PlayerAction { ActionType = ActionType.PowerupProjectileFire, IntParams = [(int)cards[0].Type, 1] }, 0);
        }
    }

    [Theory]
    [InlineData(1348, 1214, 1482)]
    [InlineData(1010, 1000, 1111)]
    [InlineData(1590, 1431, 1599)]
    public void Invented_rivals_have_about_as_many_trophies_and_never_those_of_another_league(int trophies, int least, int most)
    {
        PlayerState player = m_server.Game.MakeOfflinePlayer();
        player.Resource(Resources.Trophies).Amount = trophies;
        int[] rivals = [.. Enumerable.Range(0, 200).Select(_ => Racers.Invent(m_server.Game, m_server.Chance, player, 1, [])[0].Trophies)];
        Assert.All(rivals, one => Assert.InRange(one, least, most));
        Assert.True(rivals.Distinct().Count() > 50);
    }

    [Theory]
    [InlineData(GameplayModifier.SlipstreamMayhem, false)]
    [InlineData(GameplayModifier.SpeedGates, true)]
    public void Whom_all_follow_is_no_rival_as_well_and_nobody_meets_itself_in_other_clothes(GameplayModifier kind, bool canBeRival)
    {
        ClientDataApi.RaceModeDefinition mode = m_server.Game.Definitions.RaceMode!.First(one => one!.RaceMode == RaceMode.Team2P)!;
        Characters leader = Racers.FindLeader(m_server.Game, [GameplayModifier.SlipstreamMayhem])!.Character;
        IEnumerable<Characters> rivals = Enumerable.Range(0, 60).SelectMany(_ =>
        {
            List<RaceTeam> teams = [m_server.Races.MakeTeam(m_anna.AccountId, null, mode.CharactersPerTeam)];
            Racers.FillUp(m_server, teams, Racers.FindLeader(m_server.Game, [kind]), mode, m_server.Game.MakeOfflinePlayer());
            Assert.Distinct(teams.SelectMany(team => team.Racers).Select(racer => m_server.Game.BaseOf(racer.Character)));
            return teams[1].Racers.Select(racer => racer.Character);
        });
        Assert.Equal(canBeRival, rivals.Contains(leader));
    }

    [Fact]
    public async Task Computers_wear_all_sorts_of_banners_and_a_seed_gives_the_same_rivals_as_without_them()
    {
        using var folder = new TemporaryFolder();
        await using GameServer server = await GameServer.Start(folder.Path, seed: 7);
        ClientDataApi.GameDefinitions definitions = server.Game.Definitions;
        ClientDataApi.RaceModeDefinition mode = definitions.RaceMode!.First(one => one!.RaceMode == RaceMode.Solo4P)!;
        PlayerState player = server.Game.MakeOfflinePlayer();
        var sameSeed = new Chance(7);
        List<RaceServerAPI.ProfileLoadout> banners = [];
        for (int race = 0; race < 40; race++)
        {
            List<RaceTeam> teams = [];
            HashSet<Characters> taken = [];
            Racers.FillUp(server, teams, leader: null, mode, player);
            Assert.All(teams, team => Assert.Equal(Racers.Invent(server.Game, sameSeed, player, 1, taken)[0].Character, team.Racers[0].Character));
            banners.AddRange(teams.Select(team => team.Racers[0].ProfileLoadout!));
        }
        Assert.Equal(definitions.ProfileFrames!.Select(frame => frame!.ProfileItem).Order(), banners.Select(banner => banner.Frame).Distinct().Order());
        Assert.Equal(definitions.ProfilePatterns!.Select(pattern => pattern!.ProfileItem).Order(), banners.Select(banner => banner.Pattern).Distinct().Order());
    }

    [Theory]
    [InlineData(false, 90)]
    [InlineData(true, 50)]
    public void Who_leaves_beats_nobody_not_even_those_who_left_before(bool leaves, int trophies)
    {
        var call = new Call(m_server, m_server.Accounts.Find(m_anna.AccountId)!);
        call.State.Resource(Resources.Trophies).Amount = 60;
        TrophyRules.Apply(call, new TrophyProjection { PlayersWin = [0, 30], PlayersLose = [0, -10] }, [new PlayerResult(), new PlayerResult { Position = 1 }], hasWon: true, leaves);
        Assert.Equal(trophies, call.State.Resource(Resources.Trophies).Amount);
    }

    [Theory]
    [InlineData(RaceMode.Solo4P, new[] { 110 }, new[] { 135 })]
    [InlineData(RaceMode.Team2P, new[] { 110, 115, 120 }, new[] { 135, 136, 137 })]
    public async Task Rivals_and_mates_come_home_although_the_game_that_drove_them_has_left(RaceMode mode, int[] seconds, int[] laterSeconds)
    {
        using Visitor ben = await Visitor.Enter(m_server, "Ben");
        using Driver first = new(m_server, m_anna) { Leaves = true }, second = new(m_server, ben) { Follows = first.Left };
        Task leaver = first.Drive(mode, seconds);
        await first.Asked;
        Task race = second.Drive(mode, laterSeconds);
        await second.Asked;
        m_server.Clock.Advance(TimeSpan.FromSeconds(5));
        await race;
        await leaver;
        PlayerResult?[] results = second.Result!.PlayerResults!;
        Assert.All(results, result => Assert.False(result!.Dnf));
        Assert.Equal(0, results[first.Index]!.Position);
        // all but the second player's own were ahead when the first one left
        Assert.Equal(results.Length - laterSeconds.Length, results[second.Index]!.Position);
    }

    [Fact]
    public async Task Who_comes_in_at_the_same_moment_is_placed_as_the_games_show_it()
    {
        using Visitor ben = await Visitor.Enter(m_server, "Ben");
        using Driver first = new(m_server, m_anna), second = new(m_server, ben);
        Task race = first.Drive(RaceMode.Team2P, [120, 125, 126]);
        await first.Asked;
        Task other = second.Drive(RaceMode.Team2P, [125, 127, 128]);
        await second.Asked;
        m_server.Clock.Advance(TimeSpan.FromSeconds(5));
        await Task.WhenAll(race, other);

        // whoever was told of a victory at the line must not read of a defeat at home
        Assert.Equal([0, 1, 3, 2, 4, 5], first.Result!.PlayerResults!.Select(result => result!.Position));
    }

    /// <summary>Zephro and Flimmo go together with Pimblet, and not with Borlan.</summary>
    [Theory]
    [InlineData("SeasonFinale", Characters.Pimblet, 5 + 9)]
    [InlineData("LostCogsWeekend", Characters.Pimblet, 9)]
    [InlineData("FriendsDays", Characters.Pimblet, 1)]
    [InlineData("FriendsDays", Characters.Borlan, 0)]
    [InlineData("BorlanDays", Characters.Borlan, 1)]
    [InlineData("BorlanDays", Characters.Pimblet, 0)]
    public async Task An_event_counts_what_a_race_has_brought_for_it(string name, Characters third, int score)
    {
        Account account = m_server.Accounts.Find(m_anna.AccountId)!;
        account.State.Resource(Resources.Level).Amount = 3;
        Belongings.GiveDriver(new Call(m_server, account), Characters.Borlan);
        account.State.CharacterLoadouts![0]!.CharacterSlots![2]!.Character = third;
        m_server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_server.Clock.Now).AddHours(-30), 24 * 365, [new EventRun((Events)Hashes.OfMember(name), 0)]);
        Assert.Single(m_anna.State.Events!);
        await Win(null, Count(5, "Destroyed.Grimbot", "Online.Team2P"), Count(8, "Collected.Collectable", "Online.Team2P"), Count(5, "Collected.CollectableBonus", "Online.Team2P"));
        Assert.Equal(score, account.State.Events!.Single()!.Score);
    }

    /// <summary>Anna wins a race; what is done last happens before she is paid.</summary>
    private async Task Win(Action? last = null, params KeysValuePair[] statistics)
    {
        var race = new RaceByHand(m_server, m_anna.AccountId);
        race.Start();
        race.Drive(0, 120);
        race.Finish(0, 0, statistics: statistics);
        race.Pass(10);
        last?.Invoke();
        await RaceRules.Reward(m_server, race.Race);
    }

    private static async Task<StartRaceResult> Search(Visitor player, int version = 0, int token = 0) =>
        (await player.Ask("/RaceStart", new StartRaceRequest { RaceMode = RaceMode.Team2P, ApiVersion = version, MatchmakingToken = token, Pings = [] })).StartRaceResult!;

    private static KeysValuePair Count(int value, params string?[] keys) => new() { Keys = [.. keys, .. new string?[3 - keys.Length]], Value = value };
}
