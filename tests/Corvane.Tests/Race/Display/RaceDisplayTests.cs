using System.Globalization;
using Corvane.App;
using Corvane.Input;
using Corvane.Input.Bindings;
using Corvane.Input.Navigation;
using Corvane.Input.Settings;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Screens.Profile;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Engine.Tests;
using Quillon;
using SDL;
using Tarvo.Enums;
using static Corvane.Race.Net.ConnectionBase;

namespace Corvane.Tests;

/// <summary>What the player reads on the screen, from the countdown to the results.</summary>
public sealed class RaceDisplayTests
{
    [Fact]
    public void Racers_are_counted_in_at_the_start_and_after_a_pause()
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.Equal("3 2 1 Go!", WordsUntil(race, () => RaceRunner.Session.IsRunning, 20));

        race.Frames(150);
        Find<RacePausing>().Action_OnGamePause();
        race.Frames(30);
        Assert.True(TimeScaler.IsTimePaused());
        Find<PauseDialog>().Action_OnGameResume();
        int frames = 0;
        Assert.Equal("3 2 1 Go!", WordsUntil(race, () => ++frames > 10 && !TimeScaler.IsTimePaused(), 5));
        Assert.InRange(frames, 140, 155);                                   // fixed steps of 20 ms, one a frame
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void A_break_that_is_asked_for_while_the_racers_are_counted_in_comes_right_after()
    {
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Starting, 20));
        race.Frames(30);
        race.Press(KeyCode.Space);                                          // ends the intro
        race.Frames(60);
        race.Press(KeyCode.Escape);
        Assert.True(DialogSystem.Instance.Empty);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(2);
        Assert.NotNull(Find<PauseDialog>());
        Assert.True(TimeScaler.IsTimePaused());
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void Whoever_keeps_a_thumb_on_the_wheel_answers_with_the_other_hand()
    {
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        DeviceInput.Finger(1, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(130, 110));
        race.Frames(60);
        Find<RacePausing>().Action_OnGamePause();
        race.Frames(60);
        using var otherHand = new PlayerHand(race.Frames, PlayerHand.Device.Finger);
        otherHand.Use(PlayerHand.Button("BUTTON_RESUME"));
        Assert.True(DialogSystem.Instance.Empty);
    }

    [Fact]
    public void At_the_start_each_device_sees_how_it_steers_also_when_the_player_changes_it()
    {
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        string[] ways = ["Left", "Hold and pull sideways", "Turn the wheel", "Slide your thumb"];
        race.Press(KeyCode.LeftArrow);
        Assert.Equal(ways[..1], Shown());
        DeviceInput.MouseButton(1, true, new Vector2(400, 300));
        race.Frames(2);
        DeviceInput.MouseButton(1, false, new Vector2(400, 300));
        Assert.Equal(ways[1..2], Shown());
        Tap();
        Assert.Equal(ways[3..], Shown());
        race.Press(KeyCode.LeftArrow);
        SettingsManager.Instance!.SteeringWheelEnabled = true;
        Tap();
        Assert.Equal(ways[2..3], Shown());

        void Tap()
        {
            DeviceInput.Finger(1, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(400, 300));
            race.Frames(2);
            DeviceInput.Finger(1, SDL_EventType.SDL_EVENT_FINGER_UP, new Vector2(400, 300));
            race.Frames(2);
        }

        IEnumerable<string> Shown() => FindAll<Text>().Where(text => text.IsActiveAndEnabled).Select(text => text.Content).Intersect(ways);
    }

    [Theory]
    [InlineData(KeyCode.GamepadEast, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START)]
    [InlineData(KeyCode.GamepadStart, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST)]
    public void A_button_that_fires_asks_for_no_break_and_the_other_one_does(KeyCode fire, SDL_GamepadButton firing, SDL_GamepadButton pausing)
    {
        using var gamepad = new VirtualGamepad();
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        ActiveGameInputBindings controls = QXInputModule.Current!.GetInputMonitor<InputMonitor>()!.CurrentBindings;
        controls.CurrentInputBindings.Find(set => set.JoystickIndex == 0)!.RemapGameInput(GameInput.Fire, fire);
        controls.RefreshBindings();
        gamepad.Press(firing, true);
        race.Frames(20);
        Assert.True(DialogSystem.Instance.Empty);
        gamepad.Press(pausing, true);
        race.Frames(20);
        Assert.False(DialogSystem.Instance.Empty);
    }

    /// <summary>Nobody who presses a button too often waits for a second break, but who cannot steer any more gets one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void While_a_race_is_counted_in_after_a_break_only_a_lost_gamepad_asks_for_the_next(bool isLost)
    {
        using var gamepad = new VirtualGamepad();
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START);
        Assert.False(DialogSystem.Instance.Empty);
        Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        Assert.True(DialogSystem.Instance.Empty && TimeScaler.IsTimePaused());
        if (isLost)
        {
            gamepad.Dispose();
        }
        else
        {
            Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START);
        }
        Assert.True(DialogSystem.Instance.Empty);
        race.Frames(4 * 60);
        Assert.Equal((!isLost, isLost), (DialogSystem.Instance.Empty, TimeScaler.IsTimePaused()));

        void Press(SDL_GamepadButton button)
        {
            gamepad.Press(button, true);
            race.Frames(20);
            gamepad.Press(button, false);
            race.Frames(2);
        }
    }

    /// <summary>On gamepads it also fires.</summary>
    [Fact]
    public void The_key_that_chooses_presses_nothing_that_the_mouse_has_let_go_of()
    {
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Vector2 pause = ((RectTransform)FindAll<QXButton>().First(button => button.SceneObject.Name == "pause").Transform).ScreenRect.Centre;
        DeviceInput.MouseButton(1, true, pause);
        race.Frames(2);
        DeviceInput.MouseButton(1, false, pause - new Vector2(200, 200));
        race.Frames(60);
        race.Press(KeyCode.Return);
        Assert.True(DialogSystem.Instance.Empty);
    }

    /// <summary>The clock and the kart have run on behind the dialog: nobody counts down to anything.</summary>
    [Fact]
    public void After_a_pause_in_a_time_trial_the_player_steers_at_once()
    {
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true, mode: RaceMode.TimeTrial1P);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(60);
        race.Press(KeyCode.Escape);
        Assert.False(DialogSystem.Instance.Empty);
        race.Press(KeyCode.Escape);
        Assert.True(DialogSystem.Instance.Empty);
        race.Press(KeyCode.RightArrow);
        Assert.True(RaceRunner.Racers.Player!.Params.SteeringAngle > 1, $"{RaceRunner.Racers.Player.Params.SteeringAngle}");
        Assert.Empty(race.Problems);
    }

    /// <summary>There a dialog has gone within the frame of the press, before everybody has heard of that.</summary>
    [Fact]
    public void The_press_that_ends_a_pause_begins_no_other_one_on_a_slow_machine()
    {
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true, mode: RaceMode.TimeTrial1P);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Press(KeyCode.Escape);
        race.Frames(30);
        DeviceInput.Key(KeyCode.Escape, true);
        GameHost.Current!.RunFrame(0.1);
        race.Frames(30);
        Assert.True(DialogSystem.Instance.Empty);
    }

    [Fact]
    public void Results_list_all_racers_by_their_times_and_lead_into_the_next_race()
    {
        using var race = new RaceRunner();
        race.Start(player: true, laps: 2);
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Finished, 200));
        race.Frames(300);
        PlayerRaceResultView[] rows = [.. FindAll<PlayerRaceResultView>().Where(row => row.IsActiveAndEnabled).OrderByDescending(row => row.Transform.LocalPosition.Y)];
        string[] times = [.. rows.Select(row => row.FinishTime.Value)];
        Assert.Equal(6, times.Length);
        Assert.Equal(times.Order(StringComparer.Ordinal), times);
        List<Text> laps = [];
        Find<LapTimesCard>().GetComponentsInChildren(includeInactive: false, laps);
        laps.RemoveAll(text => text.SceneObject.Name != "time");
        Assert.Equal(2, laps.Count);
        Assert.Equal(ReadTime(rows.Single(row => row.IsLocalPlayer.Value).FinishTime.Value), ReadTime(laps[0].Content) + ReadTime(laps[1].Content));

        Find<RaceResultOverlay>().Action_RaceAgain();
        race.Frames(10);
        Assert.True(race.RunUntil(() => GameFlow.Instance!.RaceInProgress && RaceRunner.Session.IsRunning, 30));
        Assert.Empty(race.Problems);
    }

    [Theory]
    [InlineData(222, "finished 0.222 s ahead of you")]
    [InlineData(1222, "finished ahead of you")]
    public void Who_has_lost_narrowly_reads_by_how_much_as_the_times_say(int later, string expected)
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Session session = RaceRunner.Session;
        SessionPlayer rival = session.Players.First(one => one.IsOpponentDominant);
        session.PlayerFinished(rival.Index, session.StartTimeMilliseconds + 5239);
        session.PlayerFinished(session.PlayerIndex, session.StartTimeMilliseconds + 5239 + later);
        race.Frames(6);
        Assert.Equal($"{rival.Name} {expected}", Find<RaceResultOverlay>().WhyTeamWins.Value);
    }

    [Fact]
    public void By_keys_the_player_hurries_to_the_results_and_does_not_leave_them_unread()
    {
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Session session = RaceRunner.Session;
        session.PlayerFinished(session.PlayerIndex, session.FixedServerTimeMilliseconds);
        race.Frames(6);
        foreach (bool isDown in new[] { true, false })                      // these were meant for the race
        {
            DeviceInput.MouseButton(1, isDown, new Vector2(Screen.Width, Screen.Height) / 2);
            race.Frames(2);
        }
        race.Press(KeyCode.Return);
        Assert.True(Find<RaceResultOverlay>().IsFinishing);
        race.Frames(50);
        race.Press(KeyCode.Return);
        Assert.False(Find<RaceResultOverlay>().IsFinishing);
        race.Press(KeyCode.Return);
        Assert.Same(session, SessionManager.CurrentSession);
        race.Frames(30);
        race.Press(KeyCode.Return);
        Assert.NotSame(session, SessionManager.CurrentSession);
    }

    /// <summary>The others still drive: that must not come to a standstill, and nobody is listed twice.</summary>
    [Fact]
    public void Once_through_the_player_cannot_stop_the_race_and_a_repeated_report_adds_nothing()
    {
        using var race = new RaceRunner();
        race.Start(player: true, laps: 3);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(60);
        Session session = RaceRunner.Session;
        session.PlayerFinished(session.PlayerIndex, session.FixedServerTimeMilliseconds);
        race.Frames(10);
        session.ReceivePlayerFinished(session.PlayerIndex, session.FixedServerTimeMilliseconds, finished: true);
        race.Frames(250);
        Assert.Equal(6, FindAll<PlayerRaceResultView>().Count(row => row.IsActiveAndEnabled));
        Assert.Null(Scenes.FindComponent<RacePausing>());
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void The_clock_begins_anew_with_each_lap_and_keeps_those_before()
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceManager.Instance?.LapsRemaining == 2, 150));
        race.Frames(90);
        string lap = RaceManager.Instance!.GetLapTimeFormatted(0, RaceManager.TimeFormat.Milliseconds);
        string[] seen = [.. FindAll<Text>().Where(text => text.IsActiveAndEnabled).Select(text => text.Content)];
        Assert.Contains(seen, text => text.StartsWith("00 : 01 : ", StringComparison.Ordinal));
        Assert.Contains($"Lap 1  {lap}", seen);
    }

    /// <summary>Teams win by their leaders: a team-mate at the head of the race does not help.</summary>
    [Theory]
    [InlineData(40, 30, 20, "You are winning")]
    [InlineData(40, 20, 30, "A rival is winning")]
    public void The_display_tells_which_team_would_win_now(float mate, float player, float rival, string text)
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(120);
        Character own = RaceRunner.Racers.Player!, other = RaceRunner.Racers.Characters.First(racer => racer.IsOpponentDominant);
        (Vector3 place, Vector3 way, Quaternion rotation) = (own.CurrentPosition, own.Transform.Forward, own.CurrentRotation);
        foreach ((Character racer, float ahead) in new[] { (RaceRunner.Racers.Characters.First(racer => racer.IsFriendlyTo(own) && racer != own), mate), (own, player), (other, rival) })
        {
            racer.SetTransform(place + (way * ahead), rotation);
            racer.TrackMovementController.SnapToTrack(place + (way * ahead), rotation);
        }
        race.Frames(3);
        Assert.Contains(FindAll<Text>(), shown => shown.IsActiveAndEnabled && shown.Content == text);
    }

    /// <summary>Also what was reported to the race server long before, but nothing that came about behind the line.</summary>
    [Fact]
    public void Things_to_collect_look_in_their_row_as_on_the_road()
    {
        using var race = new RaceRunner();
        race.Start(player: true, modifiers: [GameplayModifier.Collectables]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Assert.True(RaceRunner.Racers.Player!.TryGetModifierEvent(out CollectablesLeaderEvent? collecting));
        Assert.Equal(collecting.Configuration.Contents, FindAll<CollectableView>().Select(view => view.GetComponentInChildren<Image>()!.Sprite));
    }

    [Fact]
    public void Of_two_things_that_are_found_at_once_both_are_marked()
    {
        using var race = new RaceRunner();
        race.Start(player: true, modifiers: [GameplayModifier.Collectables]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        QXEventDispatch.GenerateEvent("CollectableCollected", 1, RaceRunner.Racers.Player!);
        race.Frames(2);
        QXEventDispatch.GenerateEvent("CollectableCollected", 5, RaceRunner.Racers.Player!);
        race.Frames(40);
        CollectableView[] set = [.. FindAll<CollectableView>()];
        Assert.True(set[1].IsCollected && set[5].IsCollected);
    }

    [Fact]
    public void The_end_of_a_special_race_tells_all_that_was_done_in_it()
    {
        using var race = new RaceRunner();
        race.Start(player: true, modifiers: [GameplayModifier.Collectables]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Session session = RaceRunner.Session;
        session.CurrentRunData.IncreaseRunStat(2, "Collected.Collectable", session.ScoringKey);
        race.Frames(400);
        session.CurrentRunData.IncreaseRunStat("Collected.Collectable", session.ScoringKey);
        int found = session.CurrentRunData.GetRunStat("Collected.Collectable", session.ScoringKey);        // some lie on the player's way
        session.PlayerFinished(session.PlayerIndex, session.FixedServerTimeMilliseconds);
        session.CurrentRunData.IncreaseRunStat("Collected.Collectable", session.ScoringKey);
        race.Frames(10);
        Assert.InRange(found, 3, 8);
        Assert.Contains(FindAll<Text>(), shown => shown.IsActiveAndEnabled && shown.Content.StartsWith($"Cogs found: {found}/", StringComparison.Ordinal));
    }

    [Fact]
    public void In_the_final_standings_the_winners_stand_above()
    {
        using var race = new RaceRunner();
        race.Start(player: true, laps: 1);
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Finished, 150));
        race.Frames(300);
        string[] names = [.. FindAll<SessionPlayerView>().Where(card => card.IsActiveAndEnabled).OrderByDescending(card => card.Transform.Position.Y).Select(card => card.DisplayedName.Value)];
        string[] winners = [.. RaceRunner.Session.Players.Where(player => player.TeamID == RaceRunner.Session.CurrentRunData.GetWinningTeam()).Select(player => player.IsFriendlyDominant ? "You" : player.Name)];
        Assert.Equal(winners.Order(), names[..3].Order());
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void Whoever_carries_two_power_ups_sees_both()
    {
        using var race = new RaceRunner();
        race.Start(player: true, drivers: [Characters.Noctel, Characters.Vesque, Characters.Tolvek]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Assert.DoesNotContain(Glimlet.ProjectileRocket, Shown());
        RaceRunner.Racers.Player!.AssignPowerup(Glimlet.ProjectileMine, 1, instant: false, steal: false);
        RaceRunner.Racers.Player.AssignPowerup(Glimlet.ProjectileRocket, 1, instant: false, steal: false);
        race.Frames(90);
        Assert.Equal<HashSet<Glimlet>>([Glimlet.ProjectileMine, Glimlet.ProjectileRocket], Shown());

        WeaponManager.TriggerPowerup(RaceRunner.Racers.Player);
        race.Frames(90);
        Assert.Equal<HashSet<Glimlet>>([Glimlet.ProjectileRocket], Shown());

        static HashSet<Glimlet> Shown() => [.. FindAll<PowerUpButton>().SelectMany(button =>
        {
            List<Image> pictures = [];
            button.GetComponentsInChildren(includeInactive: false, pictures);
            return GlimletManager.GlimletIDs.Where(glimlet => pictures.Exists(picture => picture.Sprite == GlimletManager.GetRaceSpriteFor(glimlet)));
        })];
    }

    [Fact]
    public void The_card_of_a_team_mate_tells_how_it_drives_also_while_it_holds_something()
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        ViewAICharacter card = FindAll<ViewAICharacter>().First();
        Character mate = RaceRunner.Racers.Characters.First(racer => racer.SessionPlayer!.IsFriendlySupportive);
        mate.AssignPowerup(Glimlet.ProjectileRocket, 1, instant: true, steal: false);
        race.Frames(1);
        List<Text> texts = [];
        List<Image> pictures = [];
        card.GetComponentsInChildren(includeInactive: false, texts);
        card.GetComponentsInChildren(includeInactive: false, pictures);
        Assert.Contains(texts, text => text.Content == "Supportive");
        Assert.Contains(pictures, picture => picture.Sprite == GlimletManager.GetHudSpriteFor(Glimlet.ProjectileRocket));
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void What_a_team_mate_is_up_to_shows_also_while_the_last_sign_still_shrinks()
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        ViewAICharacter card = FindAll<ViewAICharacter>().First();
        Character mate = RaceRunner.Racers.Characters.First(racer => racer.SessionPlayer!.IsFriendlySupportive);
        mate.SetNewBehaviour(AIBehaviourIconTypes.DashpadBehaviourIcon);
        race.Frames(15);
        mate.SetNewBehaviour(0);
        race.Frames(3);
        mate.SetNewBehaviour(AIBehaviourIconTypes.PowerupBehaviourIcon);
        for (int frame = 0; frame < 15; frame++)
        {
            race.Frames(1);
            List<Image> signs = [];
            card.GetComponentsInChildren(includeInactive: false, signs);
            Assert.Contains(signs, sign => sign.Sprite == card.Behaviour.Value);
        }
    }

    /// <summary>A race against others runs on while its player is asked whether to leave it.</summary>
    [Fact]
    public void Behind_a_question_keys_fire_and_clicks_do_not()
    {
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Character player = RaceRunner.Racers.Player!;
        player.AssignPowerup(Glimlet.ProjectileRocket, 1, instant: true, steal: false);
        Assert.True(race.RunUntil(() => player.PowerupReadyToDeploy, 5));
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.end_run);
        race.Frames(60);
        DeviceInput.MouseButton(3, true, new Vector2(640, 360));
        race.Frames(2);
        Assert.Equal(1, player.Params.GetPowerupSpawnCount());
        race.Press(KeyCode.Space);
        Assert.Equal(0, player.Params.GetPowerupSpawnCount());
    }

    [Fact]
    public void While_the_race_server_is_away_the_race_goes_on_and_once_it_is_gone_the_player_can_leave()
    {
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(120);
        RaceDisconnectManager notice = Find<RaceDisconnectManager>();
        Assert.Equal((false, true), (IsNoticeShown(), Moves()));
        race.Press(KeyCode.LeftArrow);                                      // the way out is selected for whoever uses keys
        Tell(ConnectionStatus.LostButReconnecting);
        Assert.Equal((false, true), (IsNoticeShown(), Moves()));
        Colour outline = FindAll<Image>().Single(image => image.IsActiveAndEnabled && image.Sprite?.Name == "icon_connection_good").Colour;
        Assert.True(outline.R > 2 * outline.G, $"the sign is {outline}");
        Tell(ConnectionStatus.LostPermenantly);                             // it is asked once more
        Assert.Equal((true, true, false), (IsNoticeShown(), notice.IsTryingAgain, Moves()));
        race.Press(KeyCode.Return);                                         // gamepads fire with the same button
        Assert.True(IsNoticeShown());
        Tell(ConnectionStatus.Good);
        Assert.Equal((false, true), (IsNoticeShown(), Moves()));

        Tell(ConnectionStatus.LostPermenantly);
        QXEventDispatch.GenerateEvent("OnSessionDisconnectRecieved");
        race.Frames(2);
        Assert.Equal((true, false, false), (IsNoticeShown(), notice.IsTryingAgain, Moves()));
        race.Frames(60);
        race.Press(KeyCode.Return);
        Assert.True(race.RunUntil(() => !GameFlow.Instance!.RaceFlowInProgress, 10));
        Assert.Empty(race.Problems);

        void Tell(ConnectionStatus status)
        {
            QXEventDispatch.GenerateEvent("ConnectionQualityChanged", status);
            race.Frames(2);
        }

        static bool IsNoticeShown() => FindAll<Text>().Any(text => text is { IsActiveAndEnabled: true, Content: "Connection lost" });

        bool Moves()
        {
            Vector3 place = RaceRunner.Racers.Player!.CurrentPosition;
            race.Frames(5);
            return Vector3.Distance(place, RaceRunner.Racers.Player.CurrentPosition) > 0.1f;
        }
    }

    /// <summary>On the grid one could neither drive nor ask for a break.</summary>
    [Theory]
    [InlineData(Session.GameStateType.Starting)]
    [InlineData(Session.GameStateType.Running)]
    public void A_race_that_its_server_calls_off_can_be_left(Session.GameStateType moment)
    {
        using var race = new RaceRunner();
        race.ConnectDevices();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == moment && !GameFlow.Instance!.RaceLoadingInProgress, 20));
        RaceRunner.Session.Dispatcher.TriggerOnGameStateFinished(new RaceServerAPI.GameStateFinished { Aborted = true });
        RaceRunner.Session.Connection.Close((int)RaceServerAPI.CloseCode.Finished, "");
        race.Frames(90);
        race.Press(KeyCode.Escape);
        Assert.True(race.RunUntil(() => !GameFlow.Instance!.RaceFlowInProgress, 10));
    }

    /// <summary>As after a moment in which the window was away.</summary>
    [Fact]
    public void A_long_frame_of_a_race_without_a_server_is_no_poor_connection()
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        RaceRunner.Session.Connection.SendPing(appPause: true);
        Thread.Sleep(1600);
        race.Frames(2);
        Assert.Equal(ConnectionBase.ConnectionStatus.Good, RaceRunner.Session.Connection.Status);
    }

    /// <summary>The words of the countdown in the order in which they appeared.</summary>
    private static string WordsUntil(RaceRunner race, Func<bool> end, double seconds)
    {
        var words = new List<string>();
        Assert.True(race.RunUntil(() => Listen() | end(), seconds));
        race.Frames(1);
        Listen();
        return string.Join(' ', words);

        bool Listen()
        {
            foreach (Countdown countdown in FindAll<Countdown>())
            {
                List<Text> shown = [];
                countdown.GetComponentsInChildren(includeInactive: false, shown);
                words.AddRange(shown.Select(text => text.Content).Where(word => !words.Contains(word)));
            }
            return false;
        }
    }

    private static TimeSpan ReadTime(string text) => TimeSpan.ParseExact(text.Replace(" ", "", StringComparison.Ordinal), @"mm\:ss\:fff", CultureInfo.InvariantCulture);

    private static T Find<T>() where T : Component => FindAll<T>().Single();

    private static IEnumerable<T> FindAll<T>() where T : Component
    {
        List<Component> all = [];
        Scenes.FindComponents(includeInactive: true, all);
        return all.OfType<T>();
    }
}
