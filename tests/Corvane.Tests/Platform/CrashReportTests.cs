using Corvane.Race.Net;
using Quillon;
using Server.Faults;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A game that does not end well leaves something to read, and one that does leaves nothing.</summary>
public sealed class CrashReportTests
{
    [Fact]
    public void An_exception_and_a_killed_game_leave_their_last_steps_and_a_good_end_leaves_nothing()
    {
        using OnlineGame game = OnlineGame.Start();
        string folder = Path.Combine(Paths.Writable, "crash"), running = Path.Combine(folder, "running.log");
        game.Restart();
        Assert.Empty(Directory.GetFiles(folder, "*.txt"));

        QXOutput.Breadcrumb("Loading track dunmere");
        Log.Exception(new InvalidOperationException($"no wheels in {Environment.GetFolderPath(Environment.SpecialFolder.UserProfile)}/kart, none in {Paths.Writable}/garage"));
        game.Restart(() => Assert.Matches("(?s)Loading track dunmere.*no wheels in ~/kart, none in PLAYER/garage", File.ReadAllText(Assert.Single(Directory.GetFiles(folder, "*.txt")))));

        QXOutput.Breadcrumb("Loading character Zephro");
        string killed = Read(running);
        Assert.Contains("Language = EnglishUS", killed, StringComparison.Ordinal);
        game.Restart(() =>
        {
            Array.ForEach(Directory.GetFiles(folder), File.Delete);
            File.WriteAllText(running, killed);
        });
        Assert.Contains("Loading character Zephro", File.ReadAllText(Assert.Single(Directory.GetFiles(folder, "*.txt"))), StringComparison.Ordinal);
    }

    [Fact]
    public void Who_cannot_connect_has_a_report_that_says_why_and_names_no_server()
    {
        using OnlineGame game = OnlineGame.Start();
        string running = Path.Combine(Paths.Writable, "crash", "running.log");
        game.Server.Faults.Add("/gatekeeper", Fault.Refused, times: 1);
        game.Server.Faults.Add("/accounts/login", Fault.Refused, times: 1);
        Assert.True(game.Connect());
        SessionManager.Instance!.StartSessionWithMatchMakingToken("no such race", "secret", game.Server.Races.Url, Tiers.Tier0);
        Assert.True(game.RunUntil(() => Read(running).Contains("will not reconnect", StringComparison.Ordinal)));
        string report = Read(running);
        Assert.Single(report.Split('\n'), line => line.Contains("gatekeeper", StringComparison.Ordinal));
        Assert.Contains("A request failed: /accounts/login", report, StringComparison.Ordinal);
        Assert.DoesNotMatch(@"127\.0\.0\.1|secret", report);
    }

    private static string Read(string file)
    {
        using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd();
    }
}
