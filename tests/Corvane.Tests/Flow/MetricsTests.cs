using Corvane.Backend;
using Corvane.Meta.Platform;
using Corvane.Platform;
using Corvane.Platform.Metrics;
using Corvane.Screens.Flow;
using Quillon;

namespace Corvane.Tests;

/// <summary>What the game tells of its players, as receivers read it.</summary>
public sealed class MetricsTests : IDisposable
{
    private readonly List<string> m_told = [];

    public MetricsTests()
    {
        HomeServices.Locate(new Uri("https://localhost"));
        MetricsCollector.Collected += Hear;
    }

    public void Dispose()
    {
        MetricsCollector.Collected -= Hear;
        HomeServices.Locate(null);
    }

    [Fact]
    public void An_event_waits_for_the_login_and_then_says_where_and_for_whom_it_happened()
    {
        using OnlineGame game = OnlineGame.Start();
        var race = new EventContext(new MetricsEvent.RaceComplete(
            "17", "dunmere", "Online", "Team2P", -8, MetricsEvent.TrophyBucket(149), null, 2, 5, 31, DidNotFinish: true, 12, MetricsEvent.TokenBucket(500), "Zephro", 3, "Brakk", 2, "", null, 1));
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => !race.IsLateDataReady));
        Assert.True(game.FinishLogin());
        Assert.True(race.IsLateDataReady);
        JSONHashtable data = race.CreateData();
        Assert.Equal("race_complete", data.GetString("eventName"));
        Assert.Equal(
            """
            {"race_id":"17", "track_name":"dunmere", "race_type":"Online", "race_mode":"Team2P", "trophies_change":-8, "trophies_total_bucket":"100-149", "team_finish_position":2, "player_finish_position":5, "rings_collected":31, "did_not_finish":true, "tokens_change":12, "tokens_total_bucket":"500-999", "player_character_name":"Zephro", "player_character_level":3, "ai_character_1_name":"Brakk", "ai_character_1_level":2, "ai_character_2_name":"", "speed_gates_used":1}
            """,
            JSONSerializer.Encode(data.GetObject("eventDetail")));
        JSONHashtable session = data.GetObject("session")!;
        Assert.Equal((ProcessManager.GetSystem<AnalyticsSessionManager>()!.SessionID, "home", "Tier0", "BigWheel"),
            (session.GetString("session_id"), session.GetString("server_env"), session.GetString("league"), session.GetString("control_method")));
    }

    [Fact]
    public void A_player_is_new_once_and_each_login_belongs_to_the_session_that_it_begins()
    {
        using OnlineGame game = OnlineGame.LogIn();
        Assert.Equal(["new_player", "player_login"], m_told[^2..]);
        m_told.Clear();
        game.Restart();
        Assert.True(game.Connect());
        Assert.Contains("player_login", m_told);
        Assert.DoesNotContain("new_player", m_told);
    }

    [Fact]
    public void Who_watches_the_ways_to_the_game_hears_who_has_come_and_only_while_the_player_allows_it()
    {
        using OnlineGame game = OnlineGame.LogIn();
        string file = Path.Combine(game.ServerFolder, "attribution.jsonl"), id = $"\"af_customer_user_id\":\"{AccountManager.AccountId}\"";
        var tracking = new QXTrackingEvent(() => new Uri(game.Server.Url + "/attribution"));
        ProcessManager.ProcessSystemAction(tracking, SystemAction.Initialise);
        Assert.True(game.RunUntil(() => Lines().Length == 2), string.Join('\n', game.Written));
        Assert.All(Lines(), line => Assert.Contains(id, line, StringComparison.Ordinal));
        Assert.Contains(Lines(), line => line.Contains("\"af_login\"", StringComparison.Ordinal));
        ProcessManager.RegisterSystem(new ExternalServicesManager(() => false, () => false), canReplace: true);
        tracking.Push(QXTrackingEvent.Type.TutorialComplete);
        ProcessManager.RegisterSystem(new ExternalServicesManager(() => true, () => false), canReplace: true);
        JSONHashtable values = JSONHashtable.Create();
        values.Add("new_character_level", 4);
        values.Add("price", "not_implemented");
        tracking.Push(QXTrackingEvent.Type.LevelAchieved, values);
        Assert.True(game.RunUntil(() => Lines().Length == 3));
        Assert.Contains("\"eventValue\":{\"af_level\":\"4\"}", Lines()[2], StringComparison.Ordinal);
        ProcessManager.ProcessSystemAction(tracking, SystemAction.Shutdown);

        string[] Lines() => File.Exists(file) ? File.ReadAllLines(file) : [];
    }

    private void Hear(MetricsEvent told) => m_told.Add(told.EventName);
}
