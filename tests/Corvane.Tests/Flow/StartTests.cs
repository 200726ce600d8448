using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Input.Settings;
using Corvane.Localisation;
using Corvane.Meta.Platform;
using Corvane.Meta.Tutorial;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Screens.Adverts;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Screens.Home;
using Corvane.Ui.Framework;
using Quillon;
using Server.Accounts;
using Server.Faults;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The way from the program's start to the first page, with everything that can come between.</summary>
public sealed class StartTests
{
    private static bool IsHome => AppFlow.Instance!.IsGameReady && MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_home_page" };

    /// <summary>Whoever comes home for the first time is led on to practice.</summary>
    private static bool IsAtPractice => AppFlow.Instance!.IsGameReady && MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_lobby_setup" };

    [Fact]
    public void The_player_is_asked_for_consent_once_and_who_refuses_plays_offline_until_asked_again()
    {
        using OnlineGame game = OnlineGame.Start();
        Consent(game);
        game.Press(KeyCode.Escape, times: 2);
        Assert.True(game.RunUntil(() => IsHome));
        Assert.Equal((true, true), (AppFlow.Offline, Scenes.FindComponent<HomeRunSubPage>()!.CanGoOnline.Value));

        Consent(game);
        game.Press(KeyCode.Return, times: 2);
        Assert.True(game.RunUntil(() => IsHome), string.Join('\n', game.Written));
        Assert.Equal((false, false), (AppFlow.Offline, Scenes.FindComponent<HomeRunSubPage>()!.CanGoOnline.Value));

        game.Restart();
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => IsHome && !AppFlow.Offline));
        Assert.DoesNotContain("s_menu_consent", game.Seen);
    }

    [Fact]
    public void Another_age_asks_for_consent_again_and_is_kept_for_a_day()
    {
        using OnlineGame game = OnlineGame.LogIn();
        Assert.True(game.RunUntil(() => OnlineGame.Player.Age > 0));
        Assert.True(Legal().CanChangeAge);                                    // this one was only assumed
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.age_gate);
        Assert.True(game.RunUntil(() => Scenes.FindComponent<AgeGateDialog>() is not null));
        AgeGateDialog ages = Scenes.FindComponent<AgeGateDialog>()!;
        foreach (int digit in new[] { 0, 1, 2, 3 })
        {
            ages.OnNumericalButtonPressed(digit);
        }
        Assert.Equal(("1", "2"), (ages.FirstDigit.Value, ages.SecondDigit.Value));
        ages.OnConfirmPressed();
        Assert.True(game.RunUntil(() => Scenes.Find("s_overlay_error") is not null));
        game.Frames(40);
        game.Press(KeyCode.Return);
        Assert.True(game.RunUntil(() => Scenes.FindComponent<ConsentDialog>() is not null));
        game.Frames(40);
        game.Press(KeyCode.Return);
        Assert.True(game.RunUntil(() => IsHome && OnlineGame.Player.Age == 12), $"{OnlineGame.Player.Age}");
        Assert.Equal((true, false), (Legal().IsAppInRestrictedMode, Legal().CanChangeAge));

        // to agree once more does not begin the day anew
        Pass(hours: 23);
        Assert.False(Legal().CanChangeAge);
        PlayerDataManager.SetLegalData(new SetLegalDataRequest { Age = 12, LastConsentedAge = 12 }, _ => { });
        Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        Pass(hours: 2);
        Assert.True(Legal().CanChangeAge);

        static LegalPlugin Legal() => ProcessManager.GetSystem<LegalPlugin>()!;

        void Pass(int hours)
        {
            game.Server.Clock.Advance(TimeSpan.FromHours(hours));
            ServerTime.RefreshServerTime();
            Assert.True(game.RunUntil(() => game.Server.Clock.Now - ServerTime.CurrentTimeMS < 60_000));
        }
    }

    [Fact]
    public void What_is_allowed_follows_consent_and_age_at_once_and_after_a_restart_also_if_the_server_has_not_heard_of_them()
    {
        using OnlineGame game = OnlineGame.LogIn();
        Assert.Equal((true, true), Allowed());
        game.Server.Faults.Add("/PlayerSetLegalData", Fault.Error(ErrorCodes.InvalidParameters, Severity.Info), times: 1000);
        ProcessManager.GetSystem<LegalPlugin>()!.ChangeAge(12);
        Assert.False(Allowed().Counting);
        for (int start = 0; start < 2; start++)
        {
            game.Restart();
            Assert.True(game.Connect(), string.Join('\n', game.Written));
            Assert.Equal((true, true), (ProcessManager.GetSystem<LegalPlugin>()!.IsAppInRestrictedMode, QXDeviceAccount.IsUnderage));
            Assert.False(ProcessManager.GetSystem<LegalPlugin>()!.CanChangeAge);
            Assert.Equal((true, false), Allowed());
        }

        static (bool Notices, bool Counting) Allowed() => (ExternalServicesManager.Allows(ExternalService.LocalNotifications), ExternalServicesManager.Allows(ExternalService.InstallAttribution));
    }

    [Fact]
    public void An_account_that_knows_nothing_of_the_consent_learns_it_from_the_device()
    {
        using OnlineGame game = OnlineGame.LogIn();
        Assert.True(game.RunUntil(() => OnlineGame.Player.Consent.LastConsentedAge > 0));
        game.ChangeSilently(state => state.Consent = null);
        game.Restart();
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => IsHome && !AppFlow.Offline), string.Join('\n', game.Seen));
        Assert.True(game.RunUntil(() => game.Server.Accounts.All.Single().State.Consent?.LastConsentedAge > 0));
    }

    [Fact]
    public void New_legal_documents_are_agreed_to_once()
    {
        string shipped = Paths.Shipped, folder = Directory.CreateTempSubdirectory("legal").FullName;
        foreach (string path in Directory.GetFileSystemEntries(shipped).Where(path => Path.GetFileName(path) != "legal"))
        {
            File.CreateSymbolicLink(Path.Combine(folder, Path.GetFileName(path)), path);
        }
        Directory.CreateDirectory(Path.Combine(folder, "legal"));
        File.Copy(Path.Combine(shipped, "legal", "countries.json"), Path.Combine(folder, "legal", "countries.json"));
        File.WriteAllText(Path.Combine(folder, "legal", "version.json"), """{ "L": 1, "C": 1 }""");
        Paths.Shipped = folder;
        try
        {
            using OnlineGame game = OnlineGame.LogIn();
            game.Restart();
            AppFlow.Instance!.ReloadAppWithConsentPrompt();
            Assert.True(game.RunUntil(() => IsHome && !AppFlow.Offline), string.Join('\n', game.Seen));
        }
        finally
        {
            Paths.Shipped = shipped;
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void A_new_player_is_set_up_once_before_the_first_page()
    {
        using OnlineGame game = OnlineGame.Start();
        OnlineGame.Player.FTUE.IngestUpdate(new FTUE { CompletedPhases = [30] }, UpdateOperations.Set, reverse: false);
        PlayerStateFile.Save(OnlineGame.Player);
        AppFlow.Instance!.SkipsFirstRun = false;
        AppFlow.Instance.ReloadApp();
        Assert.True(game.RunUntil(() => MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_first_boot_setup" }));
        game.Frames(40);
        game.Press(KeyCode.Return, times: 2);
        Assert.True(game.RunUntil(() => IsHome));

        AppFlow.Instance.ReloadApp();
        Assert.True(game.RunUntil(() => !AppFlow.Instance.IsGameReady));
        game.Seen.Clear();
        Assert.True(game.RunUntil(() => IsHome));
        Assert.DoesNotContain("s_menu_first_boot_setup", game.Seen);

        Consent(game);
        game.Press(KeyCode.Return);
        Assert.True(game.RunUntil(() => MenuSystem.Instance is { CurrentPage.SceneName: "s_menu_first_boot_setup" } || SessionManager.CurrentSession is { RaceType: RaceType.FTUE } || IsAtPractice));
        Assert.Equal((false, true), (AppFlow.Offline, SessionManager.CurrentSession is not null || IsAtPractice));
    }

    [Fact]
    public void A_new_player_drives_before_anything_is_asked_and_meets_the_servers_after_that()
    {
        using OnlineGame game = OnlineGame.Start();
        (AppFlow.Instance!.StaysOffline, AppFlow.Instance.SkipsFirstRun) = (false, false);
        AppFlow.Instance.ReloadApp();
        Assert.True(game.RunUntil(() => MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_first_boot_setup" }));
        game.Frames(40);
        game.Press(KeyCode.Return, times: 2);
        Assert.True(game.RunUntil(() => GameFlow.Instance!.RaceInProgress));
        Assert.Equal((true, 0), (AppFlow.Offline, game.Server.Accounts.All.Count()));
        Assert.DoesNotContain("s_menu_consent", game.Seen);
        GameFlow.Instance!.LeaveRace();
        Assert.True(game.RunUntil(() => Scenes.FindComponent<ConsentDialog>() is not null), string.Join('\n', game.Seen));
        Assert.DoesNotContain("s_menu_home_page", game.Seen);
        game.Seen.Clear();
        game.Server.Faults.Add("/accounts/login", Fault.Cut);               // the server has a new player, and the game does not hear of it
        game.Frames(40);
        game.Press(KeyCode.Return);
        Assert.True(game.RunUntil(() => IsAtPractice && AccountManager.Instance is { IsPlaying: true }), string.Join('\n', game.Written));
        Assert.DoesNotContain("s_menu_first_boot_setup", game.Seen);
        Assert.DoesNotContain("s_menu_home_page", game.Seen);
        Assert.True(FTUEManager.Instance!.IsPhaseComplete(FTUEPhase.FirstBoot));
    }

    /// <summary>Somebody whose game was killed is let in by what the device keeps, and the server knows better while the name is asked again.</summary>
    [Fact]
    public void Whoever_turns_out_to_be_set_up_already_still_meets_the_first_race()
    {
        using OnlineGame game = OnlineGame.Start();
        AppFlow.Instance!.SkipsFirstRun = false;
        AppFlow.Instance.ReloadApp();
        Assert.True(game.RunUntil(() => MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_first_boot_setup" }));
        OnlineGame.Player.FTUE.IngestUpdate(new FTUE { CompletedPhases = [29] }, UpdateOperations.Set, reverse: false);
        game.Frames(40);
        game.Press(KeyCode.Return, times: 2);
        Assert.True(game.RunUntil(() => SessionManager.CurrentSession is { RaceType: RaceType.FTUE } || IsHome));
        Assert.False(IsHome);
    }

    [Fact]
    public void Whoever_has_played_alone_and_gone_online_is_not_set_up_again_if_the_game_is_killed_then()
    {
        using OnlineGame game = OnlineGame.Start();
        Assert.True(FTUEManager.Instance!.TrySetCompletePhase(FTUEPhase.FirstBoot, forceSkip: true, null));
        Assert.True(game.Connect(), string.Join('\n', game.Written));
        Assert.True(game.RunUntil(() => !OfflineChoices.AreBeingTold));
        string file = Directory.GetFiles(Paths.Writable, "default_player_state*").Single();
        byte[] kept = File.ReadAllBytes(file);
        game.Restart(() => File.WriteAllBytes(file, kept));
        Assert.True(FTUEManager.Instance.IsPhaseComplete(FTUEPhase.FirstBoot));
    }

    [Fact]
    public void The_program_can_end_at_any_moment_of_its_start_and_keeps_what_was_saved()
    {
        using OnlineGame game = OnlineGame.Start();
        SettingsManager.Instance!.MusicEnabled = false;
        OnlineGame.Player.FTUE.IngestUpdate(new FTUE { CompletedPhases = [7] }, UpdateOperations.Set, reverse: false);
        for (int frames = 0; frames < 40; frames += frames < 20 ? 1 : 5)
        {
            game.Written.Clear();
            game.Interrupt(frames);
            Assert.Empty(game.Written);
        }
        game.Restart();
        Assert.False(SettingsManager.Instance.MusicEnabled);
        Assert.Equal(7, OnlineGame.Player.FTUE.CompletedPhases[0]);
    }

    [Theory]
    [InlineData("")]
    [InlineData("no such thing was ever saved")]
    public void Who_has_a_damaged_state_begins_as_a_new_player(string saved)
    {
        using OnlineGame game = OnlineGame.Start();
        string file = Directory.GetFiles(Paths.Writable, "default_player_state*").Single();
        game.Written.Clear();
        game.Restart(() => File.WriteAllText(file, saved));
        Assert.Equal(game.Server.Game.MakeOfflinePlayer().CharacterLoadouts![0]!.CharacterSlots![0]!.Character, OnlineGame.Player.SelectedCharacter);
        Assert.Contains("cannot be read", Assert.Single(game.Written), StringComparison.Ordinal);
    }

    /// <summary>Each trouble is told on a page, and each of its answers leads on, also when it is pressed twice.</summary>
    [Theory]
    [InlineData("/gatekeeper", "Maintenance", "s_overlay_error")]
    [InlineData("/gatekeeper", "OldVersion", "s_dialog_update_game")]
    [InlineData("/gatekeeper", "Damaged.there", "s_overlay_error")]
    [InlineData("/accounts/login", "Damaged.GameDefinitions", "s_overlay_error")]
    [InlineData("/accounts/login", "Damaged.LocalisationData", "s_overlay_error")]
    [InlineData("/accounts/login", "Damaged.EventSchedules", "s_overlay_error")]
    [InlineData("/accounts/login", "Damaged.SeasonSchedules", "s_overlay_error")]
    [InlineData("/accounts/login", "Damaged.ClientSettingsGroups", "s_overlay_error")]
    [InlineData("/accounts/login", "OldVersion", "s_dialog_update_game")]
    [InlineData("/accounts/login", "Ban", "s_overlay_error")]
    [InlineData("/accounts/login", "Garbled", "s_overlay_error")]
    [InlineData("/accounts/login", "Maintenance", "s_overlay_error")]
    public void Whatever_keeps_the_game_from_its_servers_is_told_and_every_answer_leads_on(string path, string fault, string page)
    {
        using OnlineGame game = OnlineGame.Start();
        Consent(game);
        foreach (KeyCode way in new[] { KeyCode.None, KeyCode.LeftArrow })
        {
            game.Server.Faults.Add(path, Fault.Parse(fault), times: 1);
            if (way == KeyCode.None)
            {
                game.Press(KeyCode.Return);
            }
            else
            {
                AppFlow.Instance!.ReloadAppWithConsentPrompt();
            }
            Assert.True(game.RunUntil(() => Scenes.Find(page) is not null), $"{page} does not open: {AppFlow.Instance!.GetPhase}\n{string.Join('\n', game.Written)}");
            game.Frames(40);
            if (fault == "OldVersion" && way != KeyCode.None)
            {
                break;                                                      // the other answer ends the program
            }
            game.Press(way);
            game.Press(KeyCode.Return, times: 2);
            Assert.True(game.RunUntil(() => IsHome), $"{way} leads nowhere: {AppFlow.Instance!.GetPhase} {MenuSystem.Instance.CurrentPage?.SceneName}\n{string.Join('\n', game.Written)}");
            Assert.Null(Scenes.Find(page));
        }
    }

    [Fact]
    public void Who_goes_on_without_the_account_of_the_device_is_asked_once_to_connect_the_two()
    {
        using OnlineGame game = OnlineGame.LogIn();
        Assert.False(InterstitialManager.TryShowInterstitial(InterstitialSlot.PostResult, null));
        game.Restart();
        game.Server.Faults.Add("/accounts/login", Fault.Parse("Conflict"), times: 1);
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => Scenes.FindComponent<AccountConflictDialog>() is { IsActiveAndEnabled: true }));
        game.Frames(60);
        Scenes.FindComponent<AccountConflictDialog>()!.Action_SelectAnonymousAccount();
        game.Frames(60);
        game.Press(KeyCode.Return, times: 2);
        Assert.True(game.FinishLogin(), string.Join('\n', game.Written));
        Assert.True(InterstitialManager.TryShowInterstitial(InterstitialSlot.PostResult, null));
        Assert.True(game.RunUntil(() => DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.save_progress)));
        game.Frames(40);
        game.Press(KeyCode.Escape);
        Assert.False(InterstitialManager.TryShowInterstitial(InterstitialSlot.PostResult, null));
    }

    /// <param name="first">Its first answer takes so many seconds; for 0 it gets lost.</param>
    /// <param name="second">What happens to the second one.</param>
    /// <param name="told">What the player reads who is not let in.</param>
    [Theory]
    [InlineData(0, null, null)]
    [InlineData(2, "Silent", null)]
    [InlineData(0, "Maintenance", "TITLE_ERROR_MAINTAINENCEMODE")]
    public void The_gatekeeper_is_asked_twice_and_either_answer_counts(int first, string? second, string? told)
    {
        using OnlineGame game = OnlineGame.Start();
        Consent(game);
        game.Server.Faults.Add("/gatekeeper", first == 0 ? Fault.Silent : Fault.Late(first));
        if (second is not null)
        {
            game.Server.Faults.Add("/gatekeeper", Fault.Parse(second));
        }
        game.Press(KeyCode.Return);
        Assert.Equal(told is null, game.FinishLogin());
        Assert.True(told is null || game.RunUntil(() => Scenes.FindComponent<DialogGeneralInformation>()?.Title.Value == StringTable.GetString(told)), string.Join('\n', game.Written));
    }

    [Theory]
    [InlineData("/gatekeeper")]
    [InlineData("/accounts/login")]
    public void A_server_that_is_late_is_waited_for_and_one_that_never_answers_is_told_once(string path)
    {
        using OnlineGame game = OnlineGame.Start();
        Consent(game);
        game.Server.Faults.Add(path, Fault.Refused);
        game.Press(KeyCode.Return);
        Assert.True(game.RunUntil(() => IsHome && !AppFlow.Offline), string.Join('\n', game.Written));

        game.Restart();
        ConnectionManager.Patience = TimeSpan.FromSeconds(2);
        game.Server.Faults.Add(path, Fault.Refused, times: 1000);
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => IsHome && !AppFlow.Offline), "who was here before waits for the server");
        PlayerDataManager.SetAnalyticsConsentData(AnalyticsConsentState.Consented);
        Answer(game, goesOnAlone: true);
        Assert.True(game.RunUntil(() => IsHome && AppFlow.Offline), string.Join('\n', game.Written));
        game.Server.Faults.Clear();
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => game.Server.Accounts.All.Single().State.Analytics?.ConsentState == AnalyticsConsentState.Consented), "what was chosen meanwhile gets lost");
    }

    [Fact]
    public void A_server_that_is_gone_for_a_moment_costs_nothing_and_one_that_stays_away_ends_no_game()
    {
        using OnlineGame game = OnlineGame.LogIn();
        game.Change(state => state.Resource(Tarvo.Enums.Resources.Trophies).Amount = 77);
        Assert.True(game.RunUntil(() => IsHome));
        game.Seen.Clear();
        game.Server.Faults.Add("/PlayerSetFlag", Fault.Refused);
        game.Server.Faults.Add("/gatekeeper", Fault.Refused);
        PlayerDataManager.SetFlag(Flags.AdvertInterstitialDisabled, true);
        PlayerDataManager.SetAnalyticsConsentData(AnalyticsConsentState.Consented);
        Assert.True(game.RunUntil(() => game.Server.Accounts.All.Single().State.Analytics?.ConsentState == AnalyticsConsentState.Consented), "what was asked meanwhile gets lost");
        Assert.Empty(game.Seen);

        ConnectionManager.Patience = TimeSpan.Zero;
        game.Server.Faults.Add(Fault.Refused);
        Answer(game, goesOnAlone: true);
        Assert.True(game.RunUntil(() => IsHome && AppFlow.Offline), string.Join('\n', game.Written));
        Assert.Equal(77, OnlineGame.Player.GetResourceAmount(Tarvo.Enums.Resources.Trophies));
    }

    [Fact]
    public void Who_begins_anew_finds_a_server_that_is_back_and_hears_what_was_chosen_meanwhile()
    {
        using OnlineGame game = OnlineGame.LogIn();
        Assert.True(game.RunUntil(() => IsHome));
        ConnectionManager.Patience = TimeSpan.Zero;
        game.Server.Faults.Add(Fault.Refused);
        PlayerDataManager.SetFlag(Flags.AdvertInterstitialDisabled, true);
        PlayerDataManager.SetAnalyticsConsentData(AnalyticsConsentState.Consented);
        Assert.True(game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error)));
        game.Server.Faults.Clear();
        Answer(game, goesOnAlone: false);
        Assert.True(game.RunUntil(() => IsHome && AccountManager.Instance is { IsPlaying: true }), string.Join('\n', game.Written));
        Assert.True(game.RunUntil(() => game.Server.Accounts.All.Single().State.Analytics?.ConsentState == AnalyticsConsentState.Consented), "what was chosen meanwhile gets lost");
    }

    [Fact]
    public void A_server_that_is_back_after_a_practice_race_has_the_player_again()
    {
        using OnlineGame game = OnlineGame.LogIn();
        LoseServerInPracticeRace(game);
        game.Server.Faults.Clear();
        GameFlow.Instance!.LeaveRace();
        Answer(game, goesOnAlone: false);
        Assert.True(game.RunUntil(() => IsHome && !AppFlow.Offline), string.Join('\n', game.Written));
    }

    [Fact]
    public void Whoever_went_on_without_the_server_has_it_again_after_a_long_pause()
    {
        using OnlineGame game = OnlineGame.LogIn();
        AppFlow.Instance!.EnterOfflineMode();
        Assert.True(game.RunUntil(() => AppFlow.Instance.IsGameReady && AppFlow.Offline), string.Join('\n', game.Written));
        var clock = new SetClock();
        ServerTime.Device = clock;
        try
        {
            game.Minimise(true);
            clock.Ahead = TimeSpan.FromHours(2);
            game.Minimise(false);
            Assert.True(game.RunUntil(() => AppFlow.Instance.IsGameReady && !AppFlow.Offline && AccountManager.Instance is { IsPlaying: true }), string.Join('\n', game.Written));
        }
        finally
        {
            ServerTime.Device = TimeProvider.System;
        }
    }

    [Fact]
    public void Who_may_not_race_against_others_is_told_and_plays_offline()
    {
        using OnlineGame game = OnlineGame.Start();
        QXDeviceAccount.SignIn(new GameCenterLocalPlayer("device", "Anna") { MultiplayerGamingRestricted = true });
        Consent(game);
        game.Press(KeyCode.Return);
        Assert.True(game.RunUntil(() => DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.general_information)));
        game.Frames(40);
        game.Press(KeyCode.Return, times: 2);
        Assert.True(game.RunUntil(() => IsHome), string.Join('\n', game.Written));
        Assert.True(AppFlow.Offline);
    }

    [Fact]
    public void A_server_that_dies_in_a_practice_race_does_not_disturb_it()
    {
        using OnlineGame game = OnlineGame.LogIn();
        LoseServerInPracticeRace(game);
        Assert.True(GameFlow.Instance!.RaceInProgress);
        GameFlow.Instance.LeaveRace();
        Assert.True(game.RunUntil(() => MenuSystem.Instance is { IsTransitioning: false, Empty: false }));
        Assert.Null(Scenes.Find("s_overlay_error"));
    }

    [Fact]
    public void A_login_that_fails_in_a_practice_race_is_told_after_it()
    {
        using OnlineGame game = OnlineGame.LogIn();
        PracticeRace.Start("dunmere_track_Easy_exported");
        Assert.True(game.RunUntil(() => GameFlow.Instance!.RaceInProgress));
        game.Server.Faults.Add("/PlayerGetUpdates", Fault.Refused, times: 1);
        game.Server.Faults.Add("/accounts/login", Fault.Damaged("ClientSettingsGroups"));
        PlayerStateManager.Instance!.DoGetNewUpdates();
        Assert.True(game.RunUntil(() => AppFlow.Offline), string.Join('\n', game.Written));
        game.Frames(60);
        Assert.Equal((true, false), (GameFlow.Instance!.RaceInProgress, OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error)));
        GameFlow.Instance.LeaveRace();
        Answer(game, goesOnAlone: false);
        Assert.True(game.RunUntil(() => IsHome && !AppFlow.Offline), string.Join('\n', game.Written));
    }

    /// <summary>The server begins anew in the middle of a race against others, as it does when it is worked on.</summary>
    [Theory]
    [InlineData("Maintenance", "s_dialog_general_information")]
    [InlineData("Ban", "s_dialog_general_information")]
    [InlineData("OldVersion", "s_dialog_update_game")]
    public void Whoever_is_not_let_in_again_during_a_race_reads_so_after_it(string fault, string page)
    {
        using OnlineGame game = OnlineGame.LogIn();
        Session session = game.JoinRace(laps: 1, longest: 60_000);
        GameFlow.Instance!.StartRace(session.Track!.SceneName);
        Assert.True(game.RunUntil(() => session.IsRunning));
        game.Server.Faults.Add("/PlayerGetUpdates", Fault.Refused);
        game.Server.Faults.Add("/accounts/login", Fault.Parse(fault));
        PlayerStateManager.Instance!.DoGetNewUpdates();
        Assert.True(game.RunUntil(() => AccountManager.Instance is { Status: not (AccountManager.AccountManagerStatus.LoggedIn or AccountManager.AccountManagerStatus.LoggingIn) }));
        game.Frames(60);
        Assert.Equal((true, false, true), (GameFlow.Instance.RaceInProgress, OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error), DialogSystem.Instance.Empty));
        GameFlow.Instance.LeaveRace();
        Assert.True(game.RunUntil(() => Scenes.Find(page) is not null), string.Join('\n', game.Written));
    }

    /// <summary>Whoever drives the first race once more does so while the servers are there.</summary>
    [Fact]
    public void Servers_that_fail_leave_the_first_race_alone()
    {
        using OnlineGame game = OnlineGame.LogIn();
        AppFlow.Instance!.SkipsFirstRun = false;
        AppFlow.Instance.ReloadGame(forceFtue: true);
        Assert.True(game.RunUntil(() => SessionManager.CurrentSession is { RaceType: RaceType.FTUE, IsRunning: true }), string.Join('\n', game.Written));
        game.Server.Faults.Add("/PlayerGetUpdates", Fault.Maintenance);
        PlayerStateManager.Instance!.DoGetNewUpdates();
        Assert.True(game.RunUntil(() => AppFlow.Offline || OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error)));
        Assert.Equal((true, false), (GameFlow.Instance!.RaceInProgress, OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error)));
        GameFlow.Instance.LeaveRace();
        Assert.True(game.RunUntil(() => IsHome), string.Join('\n', game.Written));
    }

    /// <summary>Who was here before is at home while the server answers nonsense: keys belong to the message, whatever opens beneath it.</summary>
    [Fact]
    public void What_went_wrong_is_answered_before_anything_beneath_it()
    {
        using OnlineGame game = OnlineGame.LogIn();
        game.Restart();
        game.Server.Faults.Add("/accounts/login", Fault.Garbled, times: 1);
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error) && MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_home_page" }));
        game.Frames(60);
        game.Press(KeyCode.RightArrow);
        game.Press(KeyCode.RightArrow);
        Assert.Equal("s_overlay_error", QXSelectableController.Instance!.CurrentlySelected?.SceneObject.Scene.Name);
        game.Press(KeyCode.Return);
        Assert.True(game.RunUntil(() => !OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error) && IsHome && !AppFlow.Offline), string.Join('\n', game.Written));
    }

    /// <param name="races">Against others, which would be lost if it ended before its time.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whose_player_logs_in_on_another_device_reads_so(bool races)
    {
        using OnlineGame game = OnlineGame.LogIn();
        if (races)
        {
            Session session = game.JoinRace(laps: 1, longest: 60_000);
            GameFlow.Instance!.StartRace(session.Track!.SceneName);
            Assert.True(game.RunUntil(() => session.IsRunning));
        }
        AccountStore.MakeToken(game.Server.Accounts.All.Single());          // as each login does
        PlayerStateManager.Instance!.DoGetNewUpdates();
        if (races)
        {
            Assert.True(game.RunUntil(() => AccountManager.Instance is { IsPlaying: false }));
            game.Frames(60);
            Assert.True(GameFlow.Instance!.RaceInProgress);
            GameFlow.Instance.LeaveRace();
        }
        string expected = StringTable.GetString("TITLE_PLAYS_ELSEWHERE");
        Assert.True(game.RunUntil(() => Scenes.FindComponent<DialogGeneralInformation>()?.Title.Value == expected), string.Join('\n', game.Written));
    }

    [Fact]
    public void Who_finds_no_place_on_a_server_reads_to_come_back_later()
    {
        using OnlineGame game = OnlineGame.Start();
        for (int i = 0; i < 2000; i++)
        {
            game.Server.Accounts.Add(new StateServerApi.PlayerState { LastLoginTime = game.Server.Clock.Now }, game.Server.Clock.Now);
        }
        Assert.False(game.Connect());
        game.Frames(60);
        Assert.Equal(StringTable.GetString("BODY_ERROR_MAINTAINENCEMODE_INFO"), Scenes.FindComponent<DialogGeneralInformation>()?.Information.Value);
    }

    private static void LoseServerInPracticeRace(OnlineGame game)
    {
        PracticeRace.Start("dunmere_track_Easy_exported");
        Assert.True(game.RunUntil(() => GameFlow.Instance!.RaceInProgress));
        ConnectionManager.Patience = TimeSpan.Zero;
        game.Server.Faults.Add(Fault.Refused);
        PlayerStateManager.Instance!.DoGetNewUpdates();
        Assert.True(game.RunUntil(() => AppFlow.Offline));
    }

    /// <summary>Begins anew, or goes on without the servers, once the game offers both.</summary>
    private static void Answer(OnlineGame game, bool goesOnAlone)
    {
        Assert.True(game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error) || DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.general_information)), "the player is not told");
        game.Frames(40);
        if (goesOnAlone)
        {
            game.Press(KeyCode.LeftArrow);
        }
        game.Press(KeyCode.Return, times: 2);
    }

    private static void Consent(OnlineGame game)
    {
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => Scenes.FindComponent<ConsentDialog>() is not null), "nobody asks for consent");
        game.Frames(40);
    }
}
