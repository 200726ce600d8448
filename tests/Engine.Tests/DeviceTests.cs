using System.Numerics;
using System.Xml.Linq;
using SDL;
using static SDL.SDL3;

namespace Engine.Tests;

/// <summary>Real device events go in at one end; what the game reads comes out at the other.</summary>
public sealed class DeviceTests : IDisposable
{
    private readonly GameHost m_host = new();

    public DeviceTests()
    {
        DeviceInput.Connect(m_host, 1000, 500);
        m_host.RunFrame(0.02);
    }

    public void Dispose()
    {
        m_host.Dispose();
        SDL_Quit();
    }

    [Fact]
    public void A_press_shorter_than_a_frame_is_seen_going_down_and_then_up()
    {
        DeviceInput.Key(KeyCode.Space, true);
        DeviceInput.Key(KeyCode.Space, false);
        DeviceInput.Key(KeyCode.Space, true);

        Assert.Equal(["down held", "up", "down held", "held"], Enumerable.Range(0, 4).Select(_ => Frame(KeyCode.Space)));
    }

    [Fact]
    public void The_held_left_button_is_a_touch_that_begins_moves_and_ends()
    {
        DeviceInput.MouseButton(1, true, new Vector2(100, 400));
        DeviceInput.MouseButton(1, false, new Vector2(100, 400));
        Assert.Equal(TouchPhase.Began, OnlyTouch().Phase);
        Assert.Equal(TouchPhase.Ended, OnlyTouch().Phase);
        m_host.RunFrame(0.02);
        Assert.Empty(Input.Touches);

        DeviceInput.MouseButton(1, true, new Vector2(100, 400));
        Assert.Equal(new Vector2(100, 400), OnlyTouch().Position);
        DeviceInput.MoveMouse(new Vector2(130, 440));
        Touch moved = OnlyTouch();
        Assert.Equal((TouchPhase.Moved, new Vector2(130, 440), new Vector2(30, 40)), (moved.Phase, moved.Position, moved.DeltaPosition));
        Assert.Equal(TouchPhase.Stationary, OnlyTouch().Phase);
    }

    /// <summary>Who takes a wheel or a knob holds it where he took it.</summary>
    [Fact]
    public void A_touch_that_lies_within_one_long_frame_begins_where_it_came_down_and_moves_before_it_ends()
    {
        (Vector2 from, Vector2 to) = (new(100, 400), new(130, 440));
        DeviceInput.MouseButton(1, true, from);
        DeviceInput.MoveMouse(to);
        DeviceInput.MouseButton(1, false, to);
        Assert.Equal([(TouchPhase.Began, from), (TouchPhase.Moved, to), (TouchPhase.Ended, to)], Enumerable.Range(0, 3).Select(_ => OnlyTouch()).Select(touch => (touch.Phase, touch.Position)));
    }

    [Fact]
    public void Losing_the_window_lets_go_of_every_key()
    {
        DeviceInput.Key(KeyCode.A, true);
        Assert.Equal("down held", Frame(KeyCode.A));
        DeviceInput.LoseWindow();
        Assert.Equal("up", Frame(KeyCode.A));
    }

    [Fact]
    public void Keys_that_write_in_a_text_field_stay_with_it()
    {
        var events = new SceneObject("events");
        EventSystem system = events.AddComponent<EventSystem>();
        events.AddComponent<Module>();
        new SceneReader("test", _ => null).Read(XElement.Parse("""
            <Scene><Object><Canvas/><Object rect="fill">
              <TextInput label="#text" caret="#mark" selection="#mark"/>
              <Object rect="fill"><Text id="text" content="abc"/></Object><Object id="mark" rect="fill"/>
            </Object></Object></Scene>
            """, LoadOptions.SetLineInfo));
        TextInput field = Scenes.FindComponent<TextInput>()!;
        DeviceInput.Key(KeyCode.LeftShift, true);
        Assert.Equal("down held", Frame(KeyCode.LeftShift));
        field.Select();
        field.OnSubmit(new BaseEventData(system));

        DeviceInput.Key(KeyCode.Backspace, true);
        Assert.Equal("", Frame(KeyCode.Backspace));
        Assert.Equal("", field.Value);
        DeviceInput.Write("Mika ");
        Assert.Equal("", Frame(KeyCode.A));
        DeviceInput.Key(KeyCode.LeftControl, true);
        foreach (KeyCode command in (KeyCode[])[KeyCode.A, KeyCode.C, KeyCode.V, KeyCode.V])
        {
            DeviceInput.Key(command, true);
            Assert.Equal("", Frame(command));
            DeviceInput.Key(command, false);
            Assert.Equal("", Frame(command));
        }
        Assert.Equal("Mika Mika ", field.Value);
        DeviceInput.Key(KeyCode.LeftControl, false);
        DeviceInput.Key(KeyCode.LeftShift, false);
        Assert.Equal("up", Frame(KeyCode.LeftShift));
        foreach (bool isDown in (bool[])[true, false, true, false])
        {
            DeviceInput.Key(KeyCode.B, isDown);                                 // a double letter within one frame, seen one after the other
        }
        DeviceInput.Key(KeyCode.Return, true);
        Assert.Equal("", Frame(KeyCode.Return));
        Assert.Null(TextInput.Active);
        Assert.All(Enumerable.Range(0, 3), _ => Assert.Equal("", Frame(KeyCode.B)));

        Assert.Equal("", Frame(KeyCode.Return));
        DeviceInput.Key(KeyCode.Return, false);
        Assert.Equal("", Frame(KeyCode.Return));
        DeviceInput.Key(KeyCode.Return, true);
        Assert.Equal("down held", Frame(KeyCode.Return));
    }

    /// <summary>Systems differ in what they tell first; the game always hears the same order.</summary>
    [Theory]
    [InlineData(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED, SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED, SDL_EventType.SDL_EVENT_WINDOW_RESTORED)]
    [InlineData(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED, SDL_EventType.SDL_EVENT_WINDOW_RESTORED, SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED)]
    public unsafe void A_minimised_game_loses_the_keyboard_before_it_pauses_and_gets_it_after_it_goes_on(params SDL_EventType[] told)
    {
        Leaver leaver = new SceneObject("leaver").AddComponent<Leaver>();
        foreach (SDL_EventType type in told)
        {
            var e = new SDL_Event { window = new SDL_WindowEvent { type = type } };
            SDL_PushEvent(&e);
            m_host.RunFrame(0.02);
        }
        Assert.Equal(["focus False", "pause True", "pause False", "focus True"], leaver.Heard);
    }

    [Fact]
    public void An_unplugged_gamepad_lets_go_and_the_next_one_takes_its_number()
    {
        using var first = new VirtualGamepad();
        using var second = new VirtualGamepad();
        m_host.RunFrame(0.02);
        Assert.Equal(2, Input.GamepadNames.Count);
        first.Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        second.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, -32768);
        Assert.Equal("down held", Frame(KeyCode.GamepadSouth));
        Assert.True(Input.GetKey(KeyCode.FirstGamepad));
        Assert.Equal((0, -1, -1), (Input.GetAxis("Joystick 1 Axis 1"), Input.GetAxis("Joystick 2 Axis 1"), Input.GetAxis("Axis 1")));

        first.Dispose();
        Assert.Equal("up", Frame(KeyCode.GamepadSouth));
        Assert.True(Input.GetKeyUp(KeyCode.FirstGamepad));
        Assert.Equal(-1, Input.GetAxis("Joystick 1 Axis 1"));
        Assert.Single(Input.GamepadNames);
    }

    [Fact]
    public void A_stick_that_does_not_quite_return_is_at_rest_and_a_gamepad_shakes_as_long_as_asked()
    {
        using var gamepad = new VirtualGamepad();
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 4500);
        m_host.RunFrame(0.02);
        Assert.Equal(0, Input.GetAxis("Axis 1"));
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, -5500);
        m_host.RunFrame(0.02);
        Assert.InRange(Input.GetAxis("Axis 1"), -0.05f, -0.01f);

        Assert.Equal((true, false), (Input.CanRumble(0), Input.CanRumble(1)));
        Input.Rumble(0, 1, 0.5f, 0.05f);
        Assert.Equal((65535, 32767), VirtualGamepad.Shaking);
        Thread.Sleep(80);
        m_host.RunFrame(0.02);
        Assert.Equal((0, 0), VirtualGamepad.Shaking);
    }

    private string Frame(KeyCode key)
    {
        m_host.RunFrame(0.02);
        return string.Join(' ', new[] { Input.GetKeyDown(key) ? "down" : "", Input.GetKey(key) ? "held" : "", Input.GetKeyUp(key) ? "up" : "" }.Where(word => word != ""));
    }

    private sealed class Leaver : Component
    {
        public List<string> Heard { get; } = [];

        protected override void OnApplicationFocus(bool focused) => Heard.Add($"focus {focused}");

        protected override void OnApplicationPause(bool paused) => Heard.Add($"pause {paused}");
    }

    private sealed class Module : BaseInputModule
    {
        public override void Process() => ExecuteEvents.Send(EventSystem!.SelectedObject, new BaseEventData(EventSystem), ExecuteEvents.UpdateSelected);
    }

    private Touch OnlyTouch()
    {
        m_host.RunFrame(0.02);
        return Assert.Single(Input.Touches);
    }
}
