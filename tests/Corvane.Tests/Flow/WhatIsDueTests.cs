using Corvane.Backend;
using Corvane.Data;
using Corvane.Platform;
using Corvane.Platform.Metrics;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Screens.Settings;
using Corvane.Ui.Framework;
using Quillon;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What the game asks players when the time is right, and not before.</summary>
public sealed class WhatIsDueTests : IDisposable
{
    public void Dispose() => HomeServices.Locate(null);

    [Fact]
    public void Players_are_asked_at_their_second_start_whether_they_may_be_counted_and_the_servers_keep_the_answer()
    {
        using OnlineGame game = LogIn();
        Assert.False(Ask());
        game.Restart();
        Assert.True(game.Connect());
        Assert.True(Ask());
        Assert.True(game.RunUntil(() => Scenes.FindComponent<AnalyticsConsentPage>() is { IsActiveAndEnabled: true }));
        game.Frames(40);
        game.Press(KeyCode.RightArrow, times: 2);
        game.Press(KeyCode.Return);
        Assert.True(game.RunUntil(() => game.Server.Accounts.All.Single().State.Analytics?.ConsentState == AnalyticsConsentState.Consented), string.Join('\n', game.Written));
        game.Restart();
        Assert.True(game.Connect());
        Assert.False(Ask());

        // who has agreed is counted, up to the moment in which they leave the window
        string counted = Path.Combine(game.ServerFolder, "analytics.jsonl");
        game.Minimise(true);
        Assert.True(game.RunUntil(() => Kept().Length == 0), Kept());
        Assert.Equal(3, File.ReadLines(counted).Count(line => line.Contains("\"player_login\"", StringComparison.Ordinal)));
        game.Minimise(false);

        // who has answered can say something else in the settings
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        Assert.True(game.RunUntil(() => Scenes.FindComponent<SettingsDialog>() is { IsActiveAndEnabled: true }));
        Scenes.FindComponent<SettingsDialog>()!.Action_TriggerAnalyticsConsentFlow();
        Assert.True(game.RunUntil(() => Scenes.FindComponent<AnalyticsConsentPage>() is { IsActiveAndEnabled: true }));
        Scenes.FindComponent<AnalyticsConsentPage>()!.Action_OnDecline();
        Assert.True(game.RunUntil(() => game.Server.Accounts.All.Single().State.Analytics?.ConsentState == AnalyticsConsentState.Rejected), string.Join('\n', game.Written));

        // a game that begins anew closes the page without an answer: the last one stays, and the settings can ask again
        Assert.True(game.RunUntil(() => Ask(forceRetry: true)));
        AppFlow.Instance!.ReloadApp();
        Assert.True(game.RunUntil(() => !AppFlow.Instance.IsGameReady));
        Assert.True(game.FinishLogin());
        Assert.Equal(AnalyticsConsentState.Rejected, ProcessManager.GetSystem<AnalyticsConsent>()!.ConsentState);
        Assert.True(Ask(forceRetry: true));

        static bool Ask(bool forceRetry = false) => ProcessManager.GetSystem<AnalyticsConsent>()!.TryTriggerConsentFlow(forceRetry);
    }

    [Fact]
    public void A_session_goes_on_after_a_new_beginning_unless_the_player_was_somewhere_else_since()
    {
        using OnlineGame game = LogIn();
        AnalyticsSessionManager sessions = ProcessManager.GetSystem<AnalyticsSessionManager>()!;
        string first = sessions.SessionID;
        Assert.True(game.RunUntil(() => game.Server.Accounts.All.Single().State.Analytics?.SessionId == first));
        BeginAnew();
        Assert.Equal(first, sessions.SessionID);
        Count(1);
        game.ChangeSilently(state => state.Analytics!.SessionId = "elsewhere");
        BeginAnew();
        string second = sessions.SessionID;
        Assert.DoesNotContain(second, new[] { first, "elsewhere", "" });
        Assert.DoesNotContain("\"number\":1", Kept(), StringComparison.Ordinal);

        // a server that has missed the latest session names an older one, which was here
        Assert.True(game.RunUntil(() => game.Server.Accounts.All.Single().State.Analytics!.SessionId == second));
        Count(2);
        game.ChangeSilently(state => state.Analytics!.SessionId = first);
        BeginAnew();
        Assert.Equal(second, sessions.SessionID);
        Assert.Contains("\"number\":2", Kept(), StringComparison.Ordinal);

        void BeginAnew()
        {
            AppFlow.Instance!.ReloadApp();
            Assert.True(game.RunUntil(() => !AppFlow.Instance.IsGameReady));
            Assert.True(game.FinishLogin());
        }
    }

    [Fact]
    public void A_session_goes_on_if_the_game_is_closed_after_hours_and_soon_opened_again()
    {
        using OnlineGame game = LogIn();
        string session = ProcessManager.GetSystem<AnalyticsSessionManager>()!.SessionID;
        QXPropertyStore save = ProcessManager.GetSystem<QXPropertyStore>()!;
        save.ActiveProperties.AddProperty("SessionSuspendedTimestamp", DateTimeOffset.UtcNow.AddHours(-2).ToUnixTimeMilliseconds());
        save.TriggerLoadHandlers();
        game.Restart();
        Assert.True(game.Connect());
        Assert.Equal(session, ProcessManager.GetSystem<AnalyticsSessionManager>()!.SessionID);
    }

    [Fact]
    public void A_child_is_neither_asked_nor_counted_and_what_was_counted_before_is_gone()
    {
        using OnlineGame game = LogIn();
        game.Restart();
        Assert.True(game.Connect());
        Count(1);
        Assert.Contains("\"number\":1", Kept(), StringComparison.Ordinal);
        ProcessManager.GetSystem<LegalPlugin>()!.ChangeAge(12);
        game.Restart();
        Assert.True(game.Connect());
        Count(2);
        game.Frames(2);
        Assert.Empty(Kept());
        Assert.False(ProcessManager.GetSystem<AnalyticsConsent>()!.TryTriggerConsentFlow(forceRetry: true));
        Assert.Equal(AnalyticsConsentState.Rejected, ProcessManager.GetSystem<AnalyticsConsent>()!.ConsentState);
    }

    [Fact]
    public void A_rating_is_asked_for_after_a_won_race_a_week_after_the_first_start()
    {
        using OnlineGame game = OnlineGame.LogIn();
        OnlineGame.Player.FTUE.IngestUpdate(new StateServerApi.FTUE { CompletedPhases = [30] }, UpdateOperations.Set, reverse: false);
        int requests = 0;
        AppRating.Requested += Count;
        try
        {
            AppRatingManager ratings = ProcessManager.GetSystem<AppRatingManager>()!;
            Race(isWon: true);
            Assert.False(ratings.TryShowAppRating());
            DateTime start = ServerTime.CurrentTime;
            game.Server.Clock.Advance(TimeSpan.FromDays(8));
            ServerTime.RefreshServerTime();
            Assert.True(game.RunUntil(() => ServerTime.CurrentTime > start.AddDays(7)));
            Race(isWon: false);
            Assert.False(ratings.TryShowAppRating());
            Race(isWon: true);
            Assert.True(ratings.TryShowAppRating());
            Assert.False(ratings.TryShowAppRating());
            Assert.Equal(1, requests);
        }
        finally
        {
            AppRating.Requested -= Count;
        }

        void Count() => requests++;

        static void Race(bool isWon)
        {
            var (session, run) = (new Session(), new RunData());
            run.AddNetworkPlayerFinishDataAndSort(new SessionPlayer(session, 0, new PlayerInformation { SetupType = PlayerSetupType.HumanControlled }), isWon ? 1 : 3, didFinish: true, isLocalPlayer: true);
            run.AddNetworkPlayerFinishDataAndSort(new SessionPlayer(session, 1, new PlayerInformation { SetupType = PlayerSetupType.NetworkControlled, TeamMemberStatus = TeamMemberStatus.Dominant, TeamId = 1 }), 2, didFinish: true, isLocalPlayer: false);
            SessionManager.Instance!.RememberRace(new LastRace(run, Characters.Zephro, OnlineGame.Player));
        }
    }

    private static void Count(int number) => Analytics.PushAnalyticsEventToManualQueue(new CountedEvent(number), AnalyticsSettings.SessionQueueCategory);

    /// <summary>The events that wait on this device.</summary>
    private static string Kept() => File.Exists(Path.Combine(Paths.Writable, "pending_events.log")) ? File.ReadAllText(Path.Combine(Paths.Writable, "pending_events.log")) : "";

    /// <summary>A game whose server takes what is counted.</summary>
    private static OnlineGame LogIn()
    {
        OnlineGame game = OnlineGame.Start();
        HomeServices.Locate(new Uri(game.Server.Url));
        Assert.True(game.Connect(), string.Join('\n', game.Written));
        return game;
    }
}
