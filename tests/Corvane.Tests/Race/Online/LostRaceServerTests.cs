using System.Diagnostics;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Screens.Flow;
using Corvane.Screens.Race;
using Server;
using Server.Races;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A real race server that goes away: the player always reads why nothing moves, and gets out.</summary>
public sealed class LostRaceServerTests : IDisposable
{
    private readonly string m_folder = Directory.CreateTempSubdirectory("server").FullName;
    private readonly RaceRunner m_game = new();
    private readonly Stopwatch m_clock = Stopwatch.StartNew();
    private readonly GameServer m_server;

    public LostRaceServerTests() => m_server = Task.Run(() => GameServer.Start(m_folder)).GetAwaiter().GetResult();

    public void Dispose()
    {
        m_game.Dispose();
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void A_race_waits_for_its_server_and_ends_when_that_never_comes_back()
    {
        StartRace(countdown: 500);
        Run(() => RaceRunner.Session.IsRunning);
        RaceDisconnectManager notice = Scenes.FindComponent<RaceDisconnectManager>()!;

        m_server.Races.DropAll();
        Run(() => notice.IsTryingAgain);
        Run(() => RaceRunner.Session.Connection.State == ConnectionBase.ConnectionStateType.Connected);
        StopServer();
        Run(() => notice.IsTryingAgain);
        Run(() => !notice.IsTryingAgain && notice.Message.Value.Contains("not answer", StringComparison.Ordinal));
        notice.OnDisconnectQuit();
        Run(() => !GameFlow.Instance!.RaceFlowInProgress);
    }

    [Fact]
    public void The_last_seconds_of_a_race_are_counted()
    {
        StartRace(countdown: 500, longest: 8000);
        Run(() => RaceRunner.Session.IsRunning);
        ViewRaceRemainingTime display = Scenes.FindComponent<ViewRaceRemainingTime>()!;
        Run(() => display.GetComponent<CanvasGroup>()!.Alpha == 1);
        Assert.InRange(display.SecondsShown, 1, 7);
        StopServer();
    }

    [Fact]
    public void Nobody_starts_while_the_server_is_lost()
    {
        StartRace(countdown: 4000);
        Run(() => RaceRunner.Session.GameState == Session.GameStateType.Starting);
        StopServer();
        Run(() => Scenes.FindComponent<RaceDisconnectManager>()!.IsTryingAgain);
        Vector3 grid = RaceRunner.Racers.Player!.CurrentPosition;
        Run(() => RaceRunner.Session is { } race && race.FixedServerTimeMilliseconds > race.StartTimeMilliseconds + 1000);
        Assert.Equal(grid, RaceRunner.Racers.Player!.CurrentPosition);
    }

    private void StartRace(int countdown, int longest = 60000)
    {
        RaceHost server = m_server.Races;
        server.Open(new RaceSetup { Id = "race", Track = "dunmere_track_Easy_exported", Countdown = countdown, Longest = longest, Teams = [.. new[] { "0", "1" }.Select(token => server.MakeTeam(0, token, 3, token))] });
        SessionManager.Instance!.StartSessionWithMatchMakingToken("race", "0", server.Url, default);
        Run(() => RaceRunner.Session.GameState == Session.GameStateType.Loading);
        GameFlow.Instance!.StartRace(RaceRunner.Session.Track!.SceneName);
    }

    /// <summary>The game's own thread must not wait for itself.</summary>
    private void StopServer() => Task.Run(async () => await m_server.DisposeAsync()).Wait();

    /// <summary>Runs frames as time passes until something is the case.</summary>
    private void Run(Func<bool> condition, [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (TimeSpan end = m_clock.Elapsed + TimeSpan.FromSeconds(40); !condition(); Thread.Sleep(1))
        {
            Assert.True(m_clock.Elapsed < end, $"never: {what}\n{string.Join('\n', m_game.Problems)}");
            m_game.Frames(1);
        }
    }
}
