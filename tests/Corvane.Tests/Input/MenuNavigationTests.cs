using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Corvane.Ui.Framework;
using Engine.Tests;
using SDL;

namespace Corvane.Tests;

/// <summary>Three buttons in a column, and whatever the player has at hand.</summary>
public sealed class MenuNavigationTests : IDisposable
{
    private readonly InputRig m_rig = new();
    private readonly QXButton[] m_buttons = new QXButton[3];
    private readonly List<int> m_clicked = [];
    private readonly SceneObject m_frame;

    public MenuNavigationTests()
    {
        var canvas = new SceneObject("menu");
        canvas.AddComponent<RectTransform>();
        canvas.AddComponent<Canvas>();
        for (int i = 0; i < m_buttons.Length; i++)
        {
            var made = new SceneObject($"button {i}", canvas.Transform);
            made.AddComponent<RectTransform>().Place(RectPlacement.Parse($"centre 300x90 0,{200 - (i * 150)}"));
            made.AddComponent<Image>();
            int number = i;
            m_buttons[i] = made.AddComponent<QXButton>();
            m_buttons[i].OnClick.AddListener(() => m_clicked.Add(number));
        }
        m_frame = Scenes.FindComponent<QXButtonHighlighter>()!.GetComponentInChildren<OnUISelectionResize>(includeInactive: true)!.SceneObject;
        m_rig.Frames(1);
        QXInputModule.Current!.SetSelectedSceneObjectWithMemory(m_buttons[0].SceneObject);
    }

    private int Selected => Array.FindIndex(m_buttons, button => button.IsSelected);

    /// <summary>Where the player sees the selection.</summary>
    private int Ringed => Array.FindIndex(m_buttons, button => m_frame.ActiveInHierarchy && ((RectTransform)m_frame.Transform).ScreenRect.Overlaps(((RectTransform)button.Transform).ScreenRect));

    public void Dispose() => m_rig.Dispose();

    [Fact]
    public void Keys_move_the_selection_and_press_what_is_selected()
    {
        Press(KeyCode.DownArrow);
        Press(KeyCode.S);
        Assert.Equal(2, Selected);
        Press(KeyCode.DownArrow);
        Assert.Equal(2, Selected);
        Press(KeyCode.UpArrow);
        Press(KeyCode.Return);
        Assert.Equal([1], m_clicked);

        DeviceInput.Key(KeyCode.UpArrow, true);
        m_rig.Frames(2);
        Assert.Equal(0, Selected);
        DeviceInput.Key(KeyCode.UpArrow, false);
        m_rig.Frames(1);
        DeviceInput.Key(KeyCode.DownArrow, true);
        m_rig.Frames(60);
        Assert.Equal(2, Selected);
    }

    [Fact]
    public void The_frame_glides_to_the_next_control_unless_the_last_one_has_gone()
    {
        Press(KeyCode.DownArrow);
        m_rig.Frames(30);
        Press(KeyCode.DownArrow);
        Assert.InRange(HeightOf(m_frame), HeightOf(m_buttons[2].SceneObject) + 5, HeightOf(m_buttons[1].SceneObject) - 5);
        m_rig.Frames(30);
        Assert.Equal(HeightOf(m_buttons[2].SceneObject), HeightOf(m_frame), 0.1f);

        m_buttons[2].SceneObject.SetActive(false);
        m_rig.Frames(1);
        Assert.Equal(HeightOf(m_buttons[1].SceneObject), HeightOf(m_frame), 0.1f);

        static float HeightOf(SceneObject element) => ((RectTransform)element.Transform).ScreenRect.Centre.Y;
    }

    [Theory]
    [InlineData(NavMode.Vertical, NavMode.Automatic, 1)]
    [InlineData(NavMode.Horizontal, NavMode.Automatic, 0)]
    [InlineData(NavMode.Explicit, NavMode.Automatic, 0)]
    [InlineData(NavMode.Automatic, NavMode.None, 2)]                        // nobody comes to where there is no way on
    public void Controls_say_which_ways_lead_on(NavMode first, NavMode second, int selected)
    {
        (m_buttons[0].Navigation, m_buttons[1].Navigation) = (first, second);
        Press(KeyCode.DownArrow);
        Assert.Equal(selected, Selected);
        m_buttons[0].Down = m_buttons[2];
        m_buttons[0].Select();
        Press(KeyCode.DownArrow);
        Assert.Equal(2, Selected);
    }

    [Fact]
    public void Of_two_quick_presses_only_the_first_counts_on_whatever_button()
    {
        int refused = 0;
        m_buttons[2].OnDisabledClick.AddListener(() => refused++);
        Press(KeyCode.Return);
        Press(KeyCode.DownArrow);
        Press(KeyCode.Return);
        Assert.Equal([0], m_clicked);
        m_rig.Frames(30);
        Press(KeyCode.Return);
        Assert.Equal([0, 1], m_clicked);

        m_buttons[2].Interactable = false;
        m_rig.Frames(30);
        Assert.False(m_buttons[2].Press());
        Assert.Equal((2, 1), (m_clicked.Count, refused));
    }

    /// <summary>The first button goes once it is pressed, and the second one lies where it was.</summary>
    [Theory]
    [InlineData(false, 20, false, new[] { 0 })]
    [InlineData(true, 20, false, new[] { 0 })]
    [InlineData(false, 50, false, new[] { 0, 1 })]                          // whoever waits has seen it
    [InlineData(true, 50, false, new[] { 0, 1 })]
    [InlineData(false, 20, true, new[] { 0, 2 })]                           // whoever moves means it
    [InlineData(true, 20, true, new[] { 0, 2 })]
    public void Who_presses_twice_does_not_press_what_the_first_press_has_brought_there(bool byKeys, int frames, bool moves, int[] clicked)
    {
        m_buttons[0].OnClick.AddListener(() =>
        {
            m_buttons[0].SceneObject.SetActive(false);
            ((RectTransform)m_buttons[1].Transform).Place(RectPlacement.Parse("centre 300x90 0,200"));
            m_buttons[1].Select();
        });
        Vector2 place = ((RectTransform)m_buttons[0].Transform).ScreenRect.Centre;
        PressOnce();
        m_rig.Frames(frames);
        if (moves)
        {
            place = ((RectTransform)m_buttons[2].Transform).ScreenRect.Centre;
            if (byKeys)
            {
                Press(KeyCode.DownArrow);
            }
        }
        PressOnce();
        Assert.Equal(clicked, m_clicked);

        void PressOnce()
        {
            if (byKeys)
            {
                Press(KeyCode.Return);
                return;
            }
            DeviceInput.MouseButton(1, true, place);
            m_rig.Frames(2);
            DeviceInput.MouseButton(1, false, place);
            m_rig.Frames(2);
        }
    }

    [Fact]
    public void A_gamepad_moves_the_selection_with_stick_and_buttons()
    {
        // one that is connected while the game is paused works at once
        Time.Scale = 0;
        using var gamepad = new VirtualGamepad();
        m_rig.Frames(40);
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, 32767);
        m_rig.Frames(2);
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, 0);
        m_rig.Frames(2);
        Assert.Equal((1, InputType.DefaultController), (Selected, ControlMapping.LastInputType));
        gamepad.Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN, true);
        m_rig.Frames(2);
        gamepad.Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        m_rig.Frames(2);
        Assert.Equal([2], m_clicked);
    }

    [Theory]
    [InlineData(1500)]
    [InlineData(6500)]                                                      // worn
    public void A_held_key_repeats_calmly_beside_a_gamepad_that_lies_there(short rest)
    {
        using var gamepad = new VirtualGamepad();
        m_rig.Frames(40);
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, rest);
        DeviceInput.Key(KeyCode.DownArrow, true);
        m_rig.Frames(15);
        Assert.Equal((1, InputType.Keyboard), (Selected, ControlMapping.LastInputType));
    }

    [Fact]
    public void The_mouse_keeps_its_pointer_beside_a_gamepad_with_a_worn_stick()
    {
        using var gamepad = new VirtualGamepad();
        m_rig.Frames(40);
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 6500);
        m_rig.Frames(5);
        DeviceInput.MoveMouse(PlaceOf(2));
        m_rig.Frames(5);
        Assert.Equal((InputType.Mouse, true), (ControlMapping.LastInputType, QXInputModule.Current!.HardwareCursorVisibility));
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 20000);
        m_rig.Frames(5);
        Assert.Equal(InputType.DefaultController, ControlMapping.LastInputType);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_has_steered_moves_nothing_on_the_page_that_follows_until_it_was_let_go(bool byStick)
    {
        using var gamepad = new VirtualGamepad();
        m_rig.Frames(40);
        Press(KeyCode.DownArrow);
        EventSystem.Current!.SendNavigationEvents = false;
        Hold(true);
        m_rig.Frames(2);
        EventSystem.Current.SendNavigationEvents = true;
        m_rig.Frames(60);
        Assert.Equal(1, Selected);
        Hold(false);
        m_rig.Frames(1);
        Hold(true);
        m_rig.Frames(2);
        Assert.Equal(2, Selected);

        void Hold(bool isDown)
        {
            if (byStick)
            {
                gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, isDown ? short.MaxValue : (short)0);
            }
            else
            {
                DeviceInput.Key(KeyCode.DownArrow, isDown);
            }
        }
    }

    /// <summary>Thumbs do not push straight.</summary>
    [Fact]
    public void A_stick_that_is_held_goes_on_and_on_also_after_it_was_at_a_slant()
    {
        using var gamepad = new VirtualGamepad();
        m_rig.Frames(40);
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, 30000);
        m_rig.Frames(5);
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 22000);
        m_rig.Frames(5);
        Assert.Equal(1, Selected);
        m_rig.Frames(50);
        Assert.Equal(2, Selected);
    }

    [Fact]
    public void The_mouse_takes_over_without_a_stuck_highlight_and_hands_back_to_the_keys()
    {
        Press(KeyCode.DownArrow);
        Assert.Equal((1, 1), (Selected, Ringed));
        DeviceInput.MoveMouse(PlaceOf(2));
        m_rig.Frames(2);
        Assert.Equal((-1, -1), (Selected, Ringed));
        Press(KeyCode.UpArrow);
        Assert.Equal((0, 0), (Selected, Ringed));

        DeviceInput.MouseButton(1, true, PlaceOf(2));
        m_rig.Frames(2);
        DeviceInput.MouseButton(1, false, PlaceOf(2));
        m_rig.Frames(2);
        Assert.Equal([2], m_clicked);
        Assert.Equal(-1, Ringed);

        // a press that is carried away is no click
        DeviceInput.MouseButton(1, true, PlaceOf(1));
        m_rig.Frames(2);
        DeviceInput.MouseButton(1, false, PlaceOf(0));
        m_rig.Frames(2);
        Assert.Equal([2], m_clicked);
    }

    private Vector2 PlaceOf(int button)
    {
        Vector3 place = m_buttons[button].Transform.Position;
        return new Vector2(place.X, place.Y);
    }

    private void Press(KeyCode key)
    {
        DeviceInput.Key(key, true);
        m_rig.Frames(2);
        DeviceInput.Key(key, false);
        m_rig.Frames(2);
    }
}
