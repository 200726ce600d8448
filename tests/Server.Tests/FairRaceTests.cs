using Protocol;
using RaceServerAPI;
using Server.Accounts;
using Server.Races;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>What a race costs and brings when somebody leaves it, is held up or does not play fair.</summary>
public sealed class FairRaceTests : VisitedServer
{
    [Theory]
    [InlineData(false, 9, 0)]
    [InlineData(false, 15, -15)]
    [InlineData(true, 0, 0)]
    [InlineData(true, 9, -15)]
    public async Task One_press_too_many_costs_no_trophies_and_no_streak_unless_it_spoils_the_race_of_another_player(bool hasRival, int secondsAfterGo, int trophies)
    {
        m_server.Accounts.Find(m_anna.AccountId)!.State.Resource(Resources.Trophies).Amount = 30;
        m_server.Accounts.Find(m_anna.AccountId)!.State.Counter(Counters.WinStreak).Value = 4;
        var race = new RaceByHand(m_server, hasRival ? [m_anna.AccountId, 0] : [m_anna.AccountId]);
        race.Start();
        race.Pass(secondsAfterGo);
        race.Lose(0);
        race.Pass(race.Race.Setup.Longest / 1000);
        await RaceRules.Reward(m_server, race.Race);
        Assert.Equal((30 + trophies, trophies == 0 ? 4 : 0), (m_anna.State.Resource(Resources.Trophies).Amount, m_anna.State.Counter(Counters.WinStreak).Value));
    }

    /// <summary>A game reports one place in the middle of a lap just after "Go!", and from then on only that it is there.</summary>
    /// <param name="hasRival">Whether another player drives, too slowly to come home.</param>
    /// <param name="place">Of the silent one, from 0.</param>
    /// <param name="least">What is left of 30 trophies.</param>
    [Theory]
    [InlineData(false, 0, 30)]
    [InlineData(true, 3, 15)]
    public async Task Who_only_says_to_be_halfway_wins_nothing(bool hasRival, int place, int least)
    {
        PlayerState state = m_server.Accounts.Find(m_anna.AccountId)!.State;
        state.Resource(Resources.Trophies).Amount = 30;
        var race = new RaceByHand(m_server, hasRival ? [m_anna.AccountId, 0] : [m_anna.AccountId]);
        race.Start();
        race.Pass(1);
        race.Place(0, (int)(0.55 * m_server.Game.LapOf(race.Race.Setup.Track).Metres));
        while (!race.Race.HasEnded)
        {
            race.Pass(1);
            race.Say(0, new Heartbeat());
            if (hasRival)
            {
                race.Report(1, 5);
            }
        }
        await RaceRules.Reward(m_server, race.Race);
        Assert.Equal((place, true), (race.Race.Results[0].Position, race.Race.Results[0].Dnf));
        Assert.Equal((least, 0), (state.Resource(Resources.Trophies).Amount, state.Counter(Counters.VictoryChestCount).Value));
    }

    /// <param name="driven">Seconds in which the game tells how it drives.</param>
    /// <param name="metresASecond">How fast that is.</param>
    /// <param name="silent">Seconds in which it says nothing then, as with a broken line.</param>
    /// <param name="ago">Before so many seconds it came home, as it says at last.</param>
    /// <param name="time">The seconds that count; 0 for a race that was not driven.</param>
    [Theory]
    [InlineData(100, 60, 15, 0, 115)]
    [InlineData(90, 60, 18, 3, 105)]
    [InlineData(115, 60, 0, 60, 115)]
    [InlineData(0, 0, 90, 0, 0)]
    [InlineData(70, 110, 0, 0, 0)]
    public void Only_who_has_driven_the_way_is_home_and_not_before_the_last_place_on_it(int driven, int metresASecond, int silent, int ago, int time)
    {
        var race = new RaceByHand(m_server, m_anna.AccountId);
        race.Start();
        race.Drive(0, driven, metresASecond);
        race.Pass(silent);
        race.Finish(0, 0, ago);
        race.Report(0, 120);
        race.Pass(race.Race.Setup.Longest / 1000);
        Assert.Equal(time, race.Race.Results[0].Dnf ? 0 : (int)Math.Round(race.Race.TimeOf(0) / 1000.0));
    }

    /// <summary>What a slow game tells last of racers is where they were before the frame in which they come in, with the time at its end.</summary>
    [Fact]
    public void Who_comes_in_within_one_frame_keeps_the_time_on_the_line()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId);
        race.Start();
        race.Drive(0, 115);
        long now = race.Now;
        race.Say(0, new Finished { PlayerIndex = 0, RaceTimeMS = now - 30 });
        race.Say(0, new Finished { PlayerIndex = 1, RaceTimeMS = now - 60 });
        race.Pass(race.Race.Setup.Longest / 1000);
        Assert.Equal((1, 0, 30), (race.Race.Results[0].Position, race.Race.Results[1].Position, race.Race.TimeOf(0) - race.Race.TimeOf(1)));
    }

    [Fact]
    public void A_game_that_does_not_load_in_time_keeps_others_waiting_only_once()
    {
        Account anna = m_server.Accounts.Find(m_anna.AccountId)!;
        new RaceByHand(m_server, m_anna.AccountId).Pass(65);
        Assert.True(anna.LoadsTooLong);
        new RaceByHand(m_server, m_anna.AccountId).Start();
        Assert.False(anna.LoadsTooLong);
    }

    /// <param name="isLost">Whether the other game's connection breaks. Else it stands still, as on a computer that sleeps.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_waits_for_racers_whose_player_is_gone_and_they_come_last(bool isLost)
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0);
        race.Start();
        if (isLost)
        {
            race.Lose(1);
        }
        race.Drive(0, 120);
        foreach (int racer in (int[])[0, 1, 2])
        {
            Assert.False(race.Race.HasEnded);
            race.Finish(0, racer, secondsAgo: -1);                              // by a clock that is ahead of the server's
        }
        Assert.True(race.Race.HasEnded);
        PlayerResult[] results = race.Race.Results;
        Assert.Equal([false, false, false, true, true, true], results.OrderBy(result => result.Position).Select(result => result.Dnf));
        Assert.True(results.Where(result => !result.Dnf).Max(result => result.Time) <= results.Where(result => result.Dnf).Min(result => result.Time));
    }

    [Fact]
    public void Whose_line_is_broken_at_the_start_keeps_the_others_from_nothing()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0);
        race.Start(lost: 1);
        race.Pass(5);
        race.Act(0, 0, ActionType.PowerupCollect, 0, -1);
        race.Say(0, new Heartbeat { Stats = [new KeysValuePair { Keys = ["Distance", "Driven"], Value = 250 }] });
        race.Pass(0.1);
        Assert.NotEqual(0, race.CountHeard(0, RunningServerUpdate.ID));
        Assert.Equal(250, race.Race.Setup.Teams[0].Statistics.Count("Distance.Driven"));
        race.Return(1);
        race.Say(1, new Started());
        race.Pass(0.1);
        Assert.True(race.Race.IsRunning);
    }

    [Fact]
    public void A_race_at_whose_start_all_lines_are_broken_for_good_costs_nobody_anything()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0);
        race.Start(0, 1);
        race.Pass(15);
        Assert.Equal((true, 0), (race.Race.IsOver, race.Race.Results.Length));
    }

    /// <summary>Games list all by their times: else a place brings what belongs to another one than they show.</summary>
    [Fact]
    public void Who_was_home_before_the_player_of_the_team_gave_up_keeps_that_place()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0);
        race.Start();
        for (int second = 0; second < 120; second++)
        {
            race.Pass(1);
            race.Report(0, 60);
            race.Report(1, 60);
        }
        race.Finish(1, 4);
        race.Finish(1, 5);
        race.Lose(1);
        Array.ForEach([0, 1, 2], racer => race.Finish(0, racer));
        race.Pass(15);
        PlayerResult[] results = race.Race.Results;
        Assert.Equal([4, 5, 0, 1, 2, 3], Enumerable.Range(0, 6).OrderBy(racer => results[racer].Position));
        Assert.Equal([4, 5, 0, 1, 2, 3], Enumerable.Range(0, 6).OrderBy(racer => results[racer].Time));
    }

    /// <param name="hasRival">Whether a person leads the other team, whose time is over before the end. Nobody behind has a better result.</param>
    /// <param name="timed">Who has a time, as they come.</param>
    [Theory]
    [InlineData(false, new[] { 0, 1, 4, 3, 5, 2 })]
    [InlineData(true, new[] { 0, 1, 4 })]
    public void Who_wins_clearly_sees_the_time_to_which_the_pace_of_each_computer_driver_leads(bool hasRival, int[] timed)
    {
        var race = new RaceByHand(m_server, hasRival ? [m_anna.AccountId, 0] : [m_anna.AccountId]);
        race.Start();
        int[] games = hasRival ? [0, 1] : [0];
        for (int second = 0; second < 120; second++)
        {
            race.Pass(1);
            Array.ForEach(games, game => race.Report(game, 60));
        }
        race.Finish(0, 0);
        while (!race.Race.HasEnded)
        {
            race.Pass(0.1);
            Array.ForEach(games, game => race.Place(game, 0, 60, 350, 200, 130, 300));      // all have driven as far, but not all by the shortest way
        }
        PlayerResult[] results = race.Race.Results;
        Assert.Equal([0, 1, 4, 3, 5, 2], Enumerable.Range(0, 6).OrderBy(racer => results[racer].Position));
        Assert.Equal(timed, Enumerable.Range(0, 6).Where(racer => !results[racer].Dnf).OrderBy(racer => results[racer].Time));
        Assert.All(timed[1..], racer => Assert.InRange(results[racer].Time, race.Now, race.Now + 8000));
    }

    /// <summary>Whoever is still on the way sees them go on, and finds them in the results where they were on the road.</summary>
    /// <param name="behind">Seconds after which the other player comes home.</param>
    /// <param name="order">The leaders of the three teams, of which a computer's is the last.</param>
    [Theory]
    [InlineData(3, new[] { 0, 3, 6 })]
    [InlineData(8, new[] { 0, 6, 3 })]
    [InlineData(15, new[] { 0, 6, 3 })]
    public void Computer_drivers_keep_their_pace_when_the_player_whose_game_drives_them_goes_after_the_line(int behind, int[] order)
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0, RaceByHand.Computer);
        race.Start();
        for (int second = 0; second < 120; second++)
        {
            race.Pass(1);
            race.Report(0, 52);
            race.Report(1, 52);
        }
        race.Pass(0.1);
        race.Place(0, 0, 50, 50, 0, 0, 0, 300, 300, 300);
        race.Finish(0, 0);
        race.Lose(0);
        race.Pass(behind);
        race.Finish(1, 3);
        race.Pass(10);
        PlayerResult[] results = race.Race.Results;
        Assert.Equal(order, order.OrderBy(racer => results[racer].Position));
        Assert.False(results[6].Dnf);
        Assert.InRange(race.Race.TimeOf(6), 124_000, 127_000);
    }

    /// <summary>The slow first seconds say nothing of the rest of the race.</summary>
    [Fact]
    public void Computer_drivers_whose_player_leaves_at_the_start_come_home_when_the_others_see_it()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0, RaceByHand.Computer);
        int lap = m_server.Game.LapOf(race.Race.Setup.Track).Metres;
        race.Start();
        race.Drive(0, 3, 30);
        race.Pass(0.1);
        race.Place(0, [.. Enumerable.Repeat(lap - 90, 9)]);
        race.Lose(0);
        race.Drive(1, 130, 50);
        race.Finish(1, 3);
        race.Pass(10);
        Assert.InRange(race.Race.TimeOf(6), 122_000, 127_000);
        Assert.True(race.Race.Results[6].Position < race.Race.Results[3].Position);
    }

    /// <param name="isThere">Whether the other player is back before.</param>
    /// <param name="message">What tells of each of the other's racers, and of the time.</param>
    /// <param name="count">How many of them there are.</param>
    [Theory]
    [InlineData(true, ClientConnected.ID, 3)]
    [InlineData(false, ClientDisconnected.ID, 3)]
    [InlineData(true, GameStateRunningUpdated.ID, 1)]
    public void Who_comes_back_hears_who_else_is_there_and_when_the_race_ends(bool isThere, int message, int count)
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0);
        race.Start();
        race.Lose(0);
        race.Lose(1);
        if (isThere)
        {
            race.Return(0);
        }
        race.CountHeard(1);
        race.Return(1);
        Assert.Equal(count, race.CountHeard(1, message));
    }

    /// <summary>For the others it is the last message: another one behind it would break the connection on which it may still be under way.</summary>
    [Fact]
    public void A_winner_whose_line_breaks_at_the_end_hears_afterwards_how_the_race_ended()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0, 0);
        race.Start();
        for (int second = 0; second < 120; second++)
        {
            race.Pass(1);
            Array.ForEach([0, 1, 2], game => race.Report(game, 60));
        }
        race.Finish(0, 0);
        race.Lose(0);
        race.Finish(1, 3);
        race.Finish(2, 6);
        race.Pass(5);
        race.Race.Announce(race.Now);
        Assert.Equal(1, race.CountHeard(1, GameStateFinished.ID));
        race.CountHeard(0);
        race.Lose(2);
        race.Return(0);
        Assert.Equal((1, 0), (race.CountHeard(0, GameStateFinished.ID), race.CountHeard(1)));
    }

    /// <summary>A game that comes back says once more how far it is. One that is never told to go on keeps all waiting, and one that is told twice gives the race up.</summary>
    /// <param name="isSynchronized">Whether the race waits for the clocks, not for the course.</param>
    /// <param name="isBack">Whether the game is back before the race goes on, which it hears before its own word has arrived.</param>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Who_comes_back_before_the_start_is_told_once_to_go_on(bool isSynchronized, bool isBack)
    {
        EncodableMessage ready = isSynchronized ? new Synchronized() : new Loaded();
        var race = new RaceByHand(m_server, 0, 0);
        race.Pass(0.1);
        if (isSynchronized)
        {
            Array.ForEach([0, 1], player => race.Say(player, new Loaded()));
            race.Pass(0.1);
        }
        race.Say(0, ready);
        race.Lose(0);
        if (isBack)
        {
            race.Return(0);
        }
        race.Say(1, ready);
        race.Pass(0.1);
        if (!isBack)
        {
            race.Return(0);
        }
        race.Say(0, ready);
        Assert.Equal(1, race.CountHeard(0, isSynchronized ? GameStateStarting.ID : GameStateSynchronizing.ID));
    }

    /// <summary>A game that hears of racers before it knows the race gives it up.</summary>
    [Fact]
    public void Nobody_hears_of_who_goes_before_the_race_is_laid_before_all()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0);
        race.Lose(1);
        Assert.Equal(0, race.CountHeard(0, ClientDisconnected.ID));
    }

    /// <summary>A game that still loads would make no racers for somebody who may be back in a moment. Who is not is waited for as long as in the race.</summary>
    [Fact]
    public void Who_goes_while_the_race_loads_is_named_at_the_start()
    {
        var race = new RaceByHand(m_server, 0, 0);
        race.Pass(0.1);
        race.Lose(1);
        race.Say(0, new Loaded());
        race.Pass(11);
        Assert.Equal(0, race.CountHeard(0, ClientDisconnected.ID));
        race.Say(0, new Synchronized());
        race.Pass(0.1);
        Assert.Equal(3, race.CountHeard(0, ClientDisconnected.ID));
    }

    [Fact]
    public void What_comes_about_behind_the_finish_line_counts_for_nothing()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId);
        var report = new Heartbeat { Stats = [new KeysValuePair { Keys = ["Collected", "Rings"], Value = 5 }] };
        race.Start();
        race.Drive(0, 120);
        race.Say(0, report);
        race.Finish(0, 0);
        race.Say(0, report);
        Assert.Equal(5, race.Race.Setup.Teams[0].Statistics.Count("Collected.Rings"));
    }

    [Fact]
    public void A_game_that_floods_a_race_takes_nothing_from_the_others()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0);
        race.Start();
        for (int i = 0; i < 500; i++)
        {
            race.Act(0, 0, ActionType.PowerupCollect, 0, -1);
        }
        int flood = race.Race.Actions[ActionType.PowerupCollect];
        Assert.InRange(flood, 10, 100);
        race.Act(1, 3, ActionType.PowerupCollect, 0, -1);
        Assert.Equal(flood + 1, race.Race.Actions[ActionType.PowerupCollect]);
    }

    /// <summary>A game that gets too much at once takes its server for a hostile one, and leaves.</summary>
    [Fact]
    public void What_a_game_says_on_and_on_reaches_the_others_seldom()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId, 0);
        race.Start();
        race.CountHeard(1);
        for (int i = 0; i < 500; i++)
        {
            race.Say(0, new LoadingProgress { Progress = i });
        }
        Assert.InRange(race.CountHeard(1), 1, 100);
        for (int i = 0; i < 500; i++)
        {
            race.Return(0);
        }
        Assert.InRange(race.CountHeard(1), 0, 1);
    }

    [Fact]
    public void Actions_that_are_too_long_are_dropped_and_who_goes_on_with_them_is_thrown_out()
    {
        var race = new RaceByHand(m_server, m_anna.AccountId);
        race.Start();
        race.Act(0, 0, ActionType.CharacterPowerupSteal, 1, 2, 3, 4, 5);
        race.Act(0, 0, ActionType.ObstacleCollision, new int[4000]);
        Assert.Equal([ActionType.CharacterPowerupSteal], race.Race.Actions.Keys);
        Assert.Throws<InvalidDataException>(() => Array.ForEach(new int[100], _ => race.Act(0, 0, ActionType.ObstacleCollision, new int[4000])));
    }

    [Fact]
    public void What_one_thief_has_taken_the_next_one_does_not_find_and_boxes_take_their_time()
    {
        PlayerPowerup[] cards = [new() { Type = PowerupServerMapping.ProjectileMine }];
        var referee = new Referee(m_server.Game.Definitions, m_server.Chance, [new PlayerInformation { PlayerPowerups = cards }, new PlayerInformation(), new PlayerInformation()], []);
        bool Gets(int racer, ActionType action, long now)
        {
            var asked = new PlayerAction { PlayerIndex = racer, ActionType = action, IntParams = [0, -1] };
            referee.Judge(asked, now);
            return asked.IntParams?.Any(one => one > 0) == true;
        }
        Assert.Equal([true, true, true, false, true, false], new long[] { 0, 0, 0, 0, 1000, 1000 }.Select(now => Gets(0, ActionType.PowerupCollect, now)));
        Assert.Equal([true, false], new[] { 1, 2 }.Select(thief => Gets(thief, ActionType.CharacterPowerupSteal, 1000)));
    }
}
