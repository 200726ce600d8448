using Corvane.Backend.Player;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Server.Accounts;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A race on the real server, which the player's game takes part in without showing it.</summary>
public sealed class RaceResultTests : IDisposable
{
    private const Tarvo.Enums.Resources Trophies = Tarvo.Enums.Resources.Trophies;

    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_race_was_worth_is_known_soon_after_its_end_even_if_the_player_has_left(bool leaves)
    {
        m_game.Change(state => state.Resource(Trophies).Amount = 4);
        Session session = m_game.JoinRace(laps: 1, longest: 60_000);
        session.TrackLoaded();
        m_game.BeginRace(session);
        RunData run = session.CurrentRunData;
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(15));              // no kart is home sooner
        foreach (SessionPlayer racer in session.Players)
        {
            session.PlayerFinished(racer.Index, session.StartTimeMilliseconds + 12_000 + racer.Index);
        }
        if (leaves)
        {
            SessionManager.Instance!.EndSession(endOfRace: false);
        }
        int trophies = OnlineGame.Player.GetResourceAmount(Trophies);
        // the result may be there before the game hears that the race is over
        Assert.True(m_game.RunUntil(() => SessionManager.LastRace!.IsAwaited || run.HasReceivedRaceResults));
        Assert.True(m_game.RunUntil(() => run.HasReceivedRaceResults));
        Assert.NotEqual(0, run.TrophyGain);
        Assert.Equal(OnlineGame.Player.GetResourceAmount(Trophies) - trophies, run.TrophyGain);
        Assert.False(SessionManager.LastRace!.IsAwaited);
        Assert.Equal(trophies + run.TrophyGain, PlayerStateFile.Load()!.Resource(Trophies).Amount);
    }

    [Fact]
    public void A_game_that_is_killed_in_a_race_has_kept_what_the_player_had_before_it()
    {
        m_game.Change(state => state.Resource(Trophies).Amount = 77);
        GameFlow.Instance!.StartRace(m_game.JoinRace(laps: 1, longest: 60_000).Track!.SceneName);
        m_game.Frames(1);
        Assert.Equal(77, PlayerStateFile.Load()!.Resource(Trophies).Amount);
    }

    [Fact]
    public void The_result_of_a_race_that_was_left_is_not_counted_to_the_next_one()
    {
        m_game.Change(state => state.Resource(Trophies).Amount = 100);
        foreach (int longest in (int[])[60_000, 12_000])
        {
            Session session = m_game.JoinRace(laps: 3, longest);
            session.TrackLoaded();
            m_game.BeginRace(session);
            m_game.Server.Clock.Advance(TimeSpan.FromSeconds(12));          // who leaves sooner loses nothing
            SessionManager.Instance!.EndSession(endOfRace: false);
        }
        LastRace race = SessionManager.LastRace!;
        Assert.True(m_game.RunUntil(() => race.IsComplete));
        int now = OnlineGame.Player.GetResourceAmount(Trophies);
        Assert.Equal((now, now - race.Run.TrophyGain), (race.After.Trophies, race.Before.Trophies));
        Assert.InRange(race.Before.Trophies, 0, 99);                        // the one before has cost some
    }
}
