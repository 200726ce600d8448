using System.Diagnostics;
using System.Runtime.CompilerServices;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Server;
using Server.Races;

namespace Corvane.Tests;

/// <summary>One game of two in a race on a real server, in this process.</summary>
public abstract class ServerRace : IDisposable
{
    private readonly string m_folder = Directory.CreateTempSubdirectory("server").FullName;
    private readonly Stopwatch m_clock = Stopwatch.StartNew();

    protected ServerRace()
    {
        Server = Task.Run(() => GameServer.Start(m_folder)).GetAwaiter().GetResult();
        Game.ConnectDevices();
    }

    private protected RaceRunner Game { get; } = new();

    protected GameServer Server { get; }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Game.Dispose();
        Directory.Delete(m_folder, recursive: true);
    }

    protected void StartRace(int countdown, int longest = 60000, int patience = 10000)
    {
        RaceHost server = Server.Races;
        server.Open(new RaceSetup { Id = "race", Track = "dunmere_track_Easy_exported", Countdown = countdown, Longest = longest, Patience = patience, Teams = [.. new[] { "0", "1" }.Select(token => server.MakeTeam(0, token, 3, token))] });
        SessionManager.Instance!.StartSessionWithMatchMakingToken("race", "0", server.Url, default);
        Run(() => RaceRunner.Session.GameState == Session.GameStateType.Loading);
        GameFlow.Instance!.StartRace(RaceRunner.Session.Track!.SceneName);
    }

    /// <summary>The game's own thread must not wait for itself.</summary>
    protected void StopServer() => Task.Run(async () => await Server.DisposeAsync()).Wait();

    /// <summary>Runs frames as time passes until something is the case.</summary>
    protected void Run(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (TimeSpan end = m_clock.Elapsed + TimeSpan.FromSeconds(120); !condition(); Thread.Sleep(1))
        {
            Assert.True(m_clock.Elapsed < end, $"never: {what}\n{string.Join('\n', Game.Problems)}");
            Game.Frames(1);
        }
    }
}
