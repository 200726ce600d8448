using Corvane.Backend;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Server.Accounts;
using Server.Races;
using Server.Rules;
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
        RaceHost races = m_game.Server.Races;
        RaceTeam own = races.MakeTeam(AccountManager.AccountId, "Anna", 3);
        var setup = new RaceSetup
        {
            Track = "dunmere_track_Easy_exported",
            Countdown = 300,
            Longest = 500,
            Teams = [own, new RaceTeam(0, isComputer: true, Racers.Invent(m_game.Server.Game, m_game.Server.Chance, m_game.Server.Game.MakeOfflinePlayer(), 3, []))],
        };
        m_game.Server.Accounts.Find(AccountManager.AccountId)!.State.Resource(Trophies).Amount = 4;
        TrophyRules.Project(m_game.Server, setup);
        races.Open(setup);
        SessionManager.Instance!.StartSessionWithMatchMakingToken(setup.Id, own.Token, races.Url, Tiers.Tier0);
        Session session = SessionManager.CurrentSession!;
        Assert.True(m_game.RunUntil(() => session.GameState == Session.GameStateType.Loading));
        session.TrackLoaded();
        Assert.True(m_game.RunUntil(() => session.IsRunning));
        RunData run = session.CurrentRunData;
        if (leaves)
        {
            SessionManager.Instance.EndSession(endOfRace: false);
        }
        int trophies = OnlineGame.Player.GetResourceAmount(Trophies);
        Assert.True(m_game.RunUntil(() => RaceResultReceiver.Instance!.IsWaiting));
        Assert.True(m_game.RunUntil(() => run.HasReceivedRaceResults));
        Assert.NotEqual(0, run.TrophyGain);
        Assert.Equal(OnlineGame.Player.GetResourceAmount(Trophies) - trophies, run.TrophyGain);
        Assert.False(RaceResultReceiver.Instance!.IsWaiting);
    }
}
