using Corvane.Race.Net;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Quillon;
using Server.Faults;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A game that does not end well, or cannot reach a server, leaves something to read. Others leave nothing.</summary>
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
        game.Restart();
        string report = File.ReadAllText(Assert.Single(Directory.GetFiles(Path.GetDirectoryName(running)!, "*.txt")));
        Assert.Single(report.Split('\n'), line => line.Contains("gatekeeper", StringComparison.Ordinal));
        Assert.Contains("[/accounts/login] HTTP ", report, StringComparison.Ordinal);
        Assert.DoesNotMatch(@"127\.0\.0\.1|secret", report);
    }

    [Theory]
    [InlineData("/gatekeeper", false)]
    [InlineData("/accounts/login", false)]
    [InlineData("/accounts/login", true)]
    public void Who_quits_leaves_a_report_only_if_the_server_is_still_out_of_reach(string path, bool comesBack)
    {
        using OnlineGame game = OnlineGame.Start();
        string folder = Path.Combine(Paths.Writable, "crash");
        game.Server.Faults.Add(path, Fault.Refused);
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() =>
        {
            Scenes.FindComponent<ConsentDialog>()?.Action_OnConfirmPressed();
            return Read(Path.Combine(folder, "running.log")).Contains(path.TrimStart('/'), StringComparison.Ordinal);
        }));
        if (comesBack)
        {
            game.Server.Faults.Clear();
            Assert.True(game.FinishLogin());
        }
        game.Restart();
        Assert.Equal(comesBack ? 0 : 1, Directory.GetFiles(folder, "*.txt").Length);
    }

    private static string Read(string file)
    {
        using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd();
    }
}
