using Corvane.Input;
using Corvane.Input.Bindings;
using Corvane.Input.Mapping;
using Corvane.Input.Modifiers;
using Corvane.Input.Navigation;
using Corvane.Input.Settings;
using Corvane.Input.Steering;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Engine.Tests;
using Quillon;
using SDL;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A player drives: device events go in, the kart turns.</summary>
public sealed class SteeringTests : IDisposable
{
    private readonly RaceRunner m_race = new();

    public SteeringTests() => DeviceInput.Connect(GameHost.Current!, 1280, 720);

    private static float Steering => ControlSystemManager.Instance!.SteeringAmount;

    private static Character Kart => RaceCharactersManager.Instance!.Characters.First(character => character.Controller is ControllerPlayer);

    public void Dispose() => m_race.Dispose();

    [Fact]
    public void Keys_steer_in_the_frame_in_which_they_go_down()
    {
        StartDriving();
        foreach ((KeyCode key, float side) in new[] { (KeyCode.LeftArrow, -1), (KeyCode.D, 1f) })
        {
            Press(key, true);
            Assert.Equal((side, side), (Steering, Math.Sign(Kart.Controller.SteeringAngle)));
            Press(key, false);
            Assert.Equal((0f, 0f), (Steering, Kart.Controller.SteeringAngle));
        }
        Press(KeyCode.A, true);
        Press(KeyCode.D, true);
        Assert.Equal(0, Steering);
        Press(KeyCode.A, false);
        Assert.Equal(1, Steering);
        Press(KeyCode.D, false);
        Assert.Empty(m_race.Problems);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_steers_by_finger_or_mouse_fires_meanwhile(bool byMouse)
    {
        SettingsManager.Instance!.SteeringScheme = SteeringScheme.BigWheel;
        StartDriving();
        GivePowerUp();
        if (byMouse)
        {
            DeviceInput.MouseButton(1, true, new Vector2(640, 360));
            m_race.Frames(2);
            DeviceInput.MoveMouse(new Vector2(800, 360));
            m_race.Frames(2);
            DeviceInput.MouseButton(3, true, new Vector2(800, 360));
            m_race.Frames(2);
        }
        else
        {
            Touch(7, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(640, 360));
            Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(800, 360));
            Vector2 button = ((RectTransform)Scenes.FindComponent<PowerUpButton>()!.Transform).ScreenRect.Centre;
            Touch(8, SDL_EventType.SDL_EVENT_FINGER_DOWN, button);
            Touch(8, SDL_EventType.SDL_EVENT_FINGER_MOTION, button + new Vector2(20, 0));
            Touch(8, SDL_EventType.SDL_EVENT_FINGER_UP, button + new Vector2(20, 0));
        }
        Assert.Equal((0, true), (Kart.Params.GetPowerupSpawnCount(), Steering > 0));
    }

    [Fact]
    public void A_thumb_that_stays_on_the_wheel_while_the_race_begins_anew_steers_there()
    {
        SettingsManager.Instance!.SteeringWheelEnabled = true;
        StartDriving();
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(130, 110));
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(173, 110));
        GameFlow.Instance!.RestartRace();
        Assert.True(m_race.RunUntil(() => SessionManager.CurrentSession is not { IsRunning: true }, 5));
        Assert.True(m_race.RunUntil(() => SessionManager.CurrentSession is { IsRunning: true }, 20));
        Assert.Equal(0, Steering);
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(174, 110));
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(217, 110));
        Assert.Equal(0.5f, Steering, 0.02f);
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_UP, new Vector2(217, 110));
        Assert.Equal(0, Steering);
    }

    [Theory]
    [InlineData(3, 20, 0)]
    [InlineData(16, 8, 0)]                                                  // a slow hand slips
    [InlineData(16, 40, 1)]
    [InlineData(30, 20, 1)]
    public void A_click_on_the_power_up_uses_it_also_in_passing_and_a_pull_does_not(int frames, float way, int left)
    {
        StartDriving();
        GivePowerUp();
        Vector2 button = ((RectTransform)Scenes.FindComponent<PowerUpButton>()!.Transform).ScreenRect.Centre;
        DeviceInput.MouseButton(1, true, button);
        m_race.Frames(1);
        DeviceInput.MoveMouse(button + new Vector2(way, 0));
        m_race.Frames(frames);
        DeviceInput.MouseButton(1, false, button + new Vector2(way, 0));
        m_race.Frames(2);
        Assert.Equal((left, 0), (Kart.Params.GetPowerupSpawnCount(), Steering));
    }

    /// <summary>The window is 1280 × 720 at 96 dots an inch, and the big wheel 173 pixels wide.</summary>
    [Theory]
    [InlineData(SteeringScheme.BigWheel, "130,110 0; 173,110 0.5; 450,110 1; 130,110 0; 87,20 -0.5")]
    [InlineData(SteeringScheme.BigWheel, "1000,500 0; 957,500 -0.5")]
    [InlineData(SteeringScheme.BigWheel, "1163,115 0; 1206,115 0.5; 1120,115 -0.5")]   // on the power-up, where "Drive off" was
    [InlineData(SteeringScheme.BigWheel, "110,500 0; 153,500 0.5")]                    // on the racers' order
    [InlineData(SteeringScheme.Thumbstick, "300,200 0; 348,200 0.5; 252,260 -0.5; 100,200 -1")]
    [InlineData(SteeringScheme.MiniWheel, "400,300 0; 512,300 0.5; 288,300 -0.5")]
    [InlineData(SteeringScheme.MiniWheel, "1240,300 0; 1279,300 1; 1200,300 -1")]
    public void The_held_mouse_steers_as_the_scheme_says(SteeringScheme scheme, string way)
    {
        SettingsManager.Instance!.SteeringScheme = scheme;
        StartDriving();

        // whoever drove by keys may take the mouse at any moment
        Press(KeyCode.A, true);
        Press(KeyCode.A, false);
        bool held = false;
        foreach (string step in way.Split("; "))
        {
            float[] numbers = [.. step.Split(',', ' ').Select(part => float.Parse(part, System.Globalization.CultureInfo.InvariantCulture))];
            var place = new Vector2(numbers[0], numbers[1]);
            if (held)
            {
                DeviceInput.MoveMouse(place);
            }
            else
            {
                DeviceInput.MouseButton(1, held = true, place);
            }
            m_race.Frames(1);
            Assert.True(Math.Abs(Steering - numbers[2]) < 0.02f, $"{step}: {Steering}");
            Assert.Equal(Math.Sign(numbers[2]), Math.Sign(Math.Round(Kart.Controller.SteeringAngle, 1)));
        }
        DeviceInput.MouseButton(1, false, new Vector2(100, 200));
        m_race.Frames(2);
        Assert.Equal(0, Steering);
        Press(KeyCode.D, true);
        Assert.Equal(1, Steering);
    }

    /// <summary>One thumb is on the power-up before the other one comes, and another finger lies beside the button.</summary>
    [Theory]
    [InlineData(SteeringScheme.BigWheel)]
    [InlineData(SteeringScheme.Thumbstick)]
    [InlineData(SteeringScheme.MiniWheel)]
    public void A_thumb_in_the_corner_steers_to_both_sides_and_only_the_big_wheel_goes_to_another_finger(SteeringScheme scheme)
    {
        SettingsManager.Instance!.SteeringWheelEnabled = true;
        SettingsManager.Instance!.SteeringScheme = scheme;
        StartDriving();
        Touch(8, SDL_EventType.SDL_EVENT_FINGER_DOWN, ((RectTransform)Scenes.FindComponent<PowerUpButton>()!.Transform).ScreenRect.Centre);
        Touch(6, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(1000, 300));
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(120, 113));
        Assert.Equal(0, Steering, 0.001f);
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(165, 113));
        float pulled = Steering;
        Assert.InRange(pulled, 0.3f, 0.7f);

        // until it lifts
        float meanwhile = scheme == SteeringScheme.BigWheel ? 0 : pulled;
        Touch(9, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(900, 300));
        Assert.Equal(meanwhile, Steering, 0.001f);
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(164, 113));
        Assert.Equal(meanwhile, Steering, 0.02f);
        Touch(9, SDL_EventType.SDL_EVENT_FINGER_UP, new Vector2(900, 300));
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(165, 113));
        Assert.Equal(pulled, Steering, 0.001f);
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(10, 113));
        Assert.Equal(-1, Steering);
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_UP, new Vector2(10, 113));
        ControlSystemManager.Instance!.AllowSteering(true);
        Assert.Equal(0, Steering, 0.001f);
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(120, 113));
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(165, 113));
        Assert.Equal(pulled, Steering, 0.001f);
    }

    /// <summary>The zone reaches from 320 to 960, its band from 72 to 360.</summary>
    [Fact]
    public void A_finger_beside_the_big_wheel_steers_by_its_way_from_the_middle_until_one_takes_the_wheel()
    {
        SettingsManager.Instance!.SteeringWheelEnabled = true;
        StartDriving();
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(800, 400));
        Assert.Equal(0.5f, Steering, 0.001f);
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(720, 216));
        Assert.Equal(0.5f, Steering, 0.001f);
        Touch(8, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(133, 113));
        Assert.Equal(0, Steering, 0.001f);
    }

    [Fact]
    public void A_mouse_that_holds_the_wheel_while_the_window_changes_its_size_steers_on_from_where_it_is()
    {
        StartDriving();
        DeviceInput.MouseButton(1, true, new Vector2(1000, 300));
        m_race.Frames(2);
        DeviceInput.MoveMouse(new Vector2(1040, 300));
        m_race.Frames(1);
        Assert.True(Steering > 0);
        Screen.SetSize(1920, 1080);
        m_race.Frames(2);
        DeviceInput.MoveMouse(new Vector2(1050, 300));
        m_race.Frames(1);
        Assert.Equal(0, Steering, 0.001f);
        DeviceInput.MoveMouse(new Vector2(985, 300));
        m_race.Frames(1);
        Assert.Equal(-0.5f, Steering, 0.01f);
    }

    /// <summary>As while the game loads something. The mouse's key is seen later than its touches then.</summary>
    [Fact]
    public void Whoever_clicks_twice_within_one_frame_steers_all_the_same()
    {
        var place = new Vector2(640, 300);
        StartDriving();
        Array.ForEach([true, false, true, false], isDown => DeviceInput.MouseButton(1, isDown, place));
        m_race.Frames(3);
        foreach (bool isDown in (bool[])[true, false, true])
        {
            DeviceInput.MouseButton(1, isDown, place);
            m_race.Frames(2);
        }
        DeviceInput.MoveMouse(place + new Vector2(43, 0));
        m_race.Frames(1);
        Assert.Equal(0.5f, Steering, 0.02f);
    }

    [Fact]
    public void Whatever_is_still_held_steers_on()
    {
        StartDriving();
        DeviceInput.MouseButton(1, true, new Vector2(757, 360));
        m_race.Frames(1);
        DeviceInput.MoveMouse(new Vector2(800, 360));
        Press(KeyCode.A, true);
        Assert.Equal(-1, Steering);
        Press(KeyCode.A, false);
        Assert.Equal(0.5f, Steering, 0.02f);
        Press(KeyCode.A, true);
        DeviceInput.MouseButton(1, false, new Vector2(800, 360));
        m_race.Frames(3);
        Assert.Equal(-1, Steering);
        Press(KeyCode.A, false);
        Assert.Equal(0, Steering);
    }

    [Fact]
    public void Pulling_out_the_gamepad_stops_the_race_and_leaves_the_keys_to_go_on_with()
    {
        using var gamepad = new VirtualGamepad();
        StartDriving();
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 32767);
        m_race.Frames(2);
        Assert.Equal((1, InputType.DefaultController), (Steering, ControlMapping.LastInputType));
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, -16384);
        m_race.Frames(1);
        Assert.InRange(Steering, -0.6f, -0.3f);
        Press(KeyCode.D, true);
        m_race.Frames(2);
        Assert.Equal(1, Steering);
        Press(KeyCode.D, false);
        Assert.InRange(Steering, -0.6f, -0.3f);

        gamepad.Dispose();
        m_race.Frames(2);
        Assert.Equal(0, Steering);
        Assert.True(RaceRunner.Session.IsRunning && TimeScaler.IsTimePaused());
        Scenes.FindComponent<PauseDialog>()!.Action_OnGameResume();
        m_race.Frames(10);
        Assert.True(m_race.RunUntil(() => !TimeScaler.IsTimePaused(), 5));
        Press(KeyCode.LeftArrow, true);
        Assert.Equal(-1, Steering);
        m_race.Frames(300);
        Assert.Equal(-1, Steering);

        using var another = new VirtualGamepad();
        Press(KeyCode.LeftArrow, false);
        m_race.Frames(60);
        another.Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT, true);
        m_race.Frames(1);
        Assert.Equal(1, Steering);
        Assert.Empty(m_race.Problems);
    }

    /// <summary>Thumbs push along a curve, and worn sticks no longer come to their end.</summary>
    [Theory]
    [InlineData(SteeringSensitivity.Low)]
    [InlineData(SteeringSensitivity.Medium)]
    [InlineData(SteeringSensitivity.High)]
    public void A_stick_drifts_without_being_pushed_to_its_very_end(SteeringSensitivity sensitivity)
    {
        using var gamepad = new VirtualGamepad();
        SettingsManager.Instance!.SteeringSensitivity = sensitivity;
        StartDriving();
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 30500);
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, -11000);
        Assert.True(m_race.RunUntil(() => Kart.Params.IsDrifting, 2));
    }

    [Fact]
    public void A_stick_steers_as_far_as_it_is_tilted_also_when_the_player_has_chosen_it_in_place_of_keys()
    {
        using var gamepad = new VirtualGamepad();
        ActiveGameInputBindings bindings = QXInputModule.Current!.GetInputMonitor<InputMonitor>()!.CurrentBindings;
        GameInputBinding controls = bindings.DesktopBindings.Find(set => set.BindingInputType == InputType.DefaultController)!;
        controls.RemapGameInput(GameInput.SteerLeft, "Axis 1", [Engine.Resources.Load<InputModifier>("negative")!]);
        controls.RemapGameInput(GameInput.SteerRight, "Axis 1", [Engine.Resources.Load<InputModifier>("positive")!]);
        bindings.RefreshBindings();
        StartDriving();
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 16384);
        m_race.Frames(3);
        Assert.InRange(Steering, 0.3f, 0.6f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_worn_stick_does_not_steer_against_the_trigger_that_was_chosen_for_it_nor_against_the_mouse(bool byTrigger)
    {
        using var gamepad = new VirtualGamepad();
        ActiveGameInputBindings bindings = QXInputModule.Current!.GetInputMonitor<InputMonitor>()!.CurrentBindings;
        bindings.DesktopBindings.Find(set => set.BindingInputType == InputType.DefaultController)!.RemapGameInput(GameInput.SteerLeft, "Axis 5", [Engine.Resources.Load<InputModifier>("positive")!]);
        bindings.RefreshBindings();
        StartDriving();
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 6000);
        if (byTrigger)
        {
            gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER, short.MaxValue);
        }
        else
        {
            DeviceInput.MouseButton(1, true, new Vector2(640, 300));
            m_race.Frames(2);
            DeviceInput.MoveMouse(new Vector2(540, 300));
        }
        m_race.Frames(3);
        Assert.Equal(-1, Steering);
    }

    /// <summary>A handheld's screen lies beside its sticks.</summary>
    [Fact]
    public void A_stick_that_is_pushed_steers_also_while_a_finger_rests_on_the_screen()
    {
        using var gamepad = new VirtualGamepad();
        StartDriving();
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_DOWN, new Vector2(300, 300));
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, short.MaxValue);
        m_race.Frames(3);
        Assert.Equal(1, Steering, 0.01f);
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, short.MinValue);
        m_race.Frames(3);
        Assert.Equal(-1, Steering, 0.01f);
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 6000);
        m_race.Frames(3);
        Assert.InRange(Steering, 0, 0.2f);
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 0);
        m_race.Frames(30);
        Assert.Equal(0, Steering);
        Touch(7, SDL_EventType.SDL_EVENT_FINGER_MOTION, new Vector2(200, 300));      // the stick may be worn: a finger that moves steers again
        m_race.Frames(3);
        Assert.Equal(-1, Steering);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_stick_that_steers_as_a_break_begins_chooses_nothing_there_until_it_was_let_go(bool hasTapped, bool hadBreak)
    {
        using var gamepad = new VirtualGamepad();
        StartDriving();
        if (hadBreak)
        {
            Push(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START);
            Push(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            Assert.Null(DialogSystem.Instance.CurrentPage.OrNull());
            Assert.True(m_race.RunUntil(static () => !TimeScaler.IsTimePaused(), 5));       // until then no other break begins
        }
        if (hasTapped)
        {
            GivePowerUp();
            Vector2 button = ((RectTransform)Scenes.FindComponent<PowerUpButton>()!.Transform).ScreenRect.Centre;
            Touch(8, SDL_EventType.SDL_EVENT_FINGER_DOWN, button);
            Touch(8, SDL_EventType.SDL_EVENT_FINGER_UP, button);
        }
        Tilt(short.MinValue);
        Push(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START);
        Assert.Equal("Keep racing", Selected());
        Tilt(0);
        Tilt(short.MinValue);
        Assert.Equal("Restart", Selected());

        static string Selected() => QXSelectableController.Instance!.CurrentlySelected!.GetComponentInChildren<Text>()!.Content;

        void Tilt(short tilt)
        {
            gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, tilt);
            m_race.Frames(5);
        }

        void Push(SDL_GamepadButton button)
        {
            gamepad.Press(button, true);
            m_race.Frames(2);
            gamepad.Press(button, false);
            m_race.Frames(90);
        }
    }

    [Fact]
    public void A_key_held_while_the_window_is_lost_does_not_steer_on()
    {
        StartDriving();
        Press(KeyCode.A, true);
        DeviceInput.LoseWindow();
        m_race.Frames(1);
        Assert.Equal(0, Steering);
    }

    [Fact]
    public void Whoever_holds_a_key_while_the_racers_are_counted_in_steers_from_the_first_moment()
    {
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Starting, 20));
        Press(KeyCode.A, true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 12));
        m_race.Frames(5);
        Assert.Equal(-1, Steering);
    }

    private void Touch(ulong finger, SDL_EventType type, Vector2 place)
    {
        DeviceInput.Finger(finger, type, place);
        m_race.Frames(2);
    }

    private void Press(KeyCode key, bool down)
    {
        DeviceInput.Key(key, down);
        m_race.Frames(1);
    }

    private void GivePowerUp()
    {
        Kart.ClearPowerup(instant: true, steal: false);
        Kart.AssignPowerup(Glimlet.ProjectileRocket, 1, instant: true, steal: false);
        Assert.True(m_race.RunUntil(() => Kart.PowerupReadyToDeploy, 5));
    }

    private void StartDriving()
    {
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 12), string.Join("\n", m_race.Problems));
    }
}
