using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Engine.Tests;
using SDL;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Which events the hub lets through, and to whom.</summary>
public sealed class ControlMappingTests : IDisposable
{
    private readonly InputRig m_rig = new();
    private readonly List<string> m_heard = [];

    private static ControlMapping Hub => Engine.Resources.Load<ControlMapping>("controls")!;

    public void Dispose()
    {
        ControlMapping.ClearExclusiveInputs();
        m_rig.Dispose();
    }

    [Fact]
    public void A_press_is_heard_as_down_then_held_then_up()
    {
        Listen(GameInput.Fire, "");
        Press(KeyCode.Space, true, 3);
        Press(KeyCode.Space, false, 2);
        Assert.Equal(["down", "held", "held", "up"], m_heard);
    }

    [Fact]
    public void A_switched_off_input_is_let_go_and_stays_silent_until_its_last_layer_is_gone()
    {
        var states = new List<bool>();
        Listen(GameInput.Fire, "");
        Hub.SubscribeInputDisabled(GameInput.Fire, (_, disabled) => states.Add(disabled), callImmediately: true);
        Press(KeyCode.Space, true, 1);
        Quillon.StackableDataHandle? first = Hub.AddGameInputDisabled(GameInput.Fire), second = Hub.AddGameInputDisabled(GameInput.Fire);
        m_rig.Frames(2);
        Hub.RemoveGameInputDisabled(first);
        m_rig.Frames(2);
        Assert.Equal(["down", "up"], m_heard.Distinct());
        Hub.RemoveGameInputDisabled(second);
        m_rig.Frames(1);
        Assert.Equal("held", m_heard[^1]);
        Assert.Equal([false, true, true, true, false], states);
    }

    [Fact]
    public void Exclusive_inputs_keep_all_others_out()
    {
        Listen(GameInput.Fire, "fire ");
        Listen(GameInput.Back, "back ");
        ControlMapping.AddExclusiveInput(GameInput.Back);
        Press(KeyCode.Space, true, 1);
        Press(KeyCode.Escape, true, 1);
        Assert.Equal(["back down"], m_heard);
    }

    [Fact]
    public void Who_asks_for_one_gamepad_hears_it_in_place_of_those_who_ask_for_any()
    {
        using VirtualGamepad first = new(), second = new();
        m_rig.Frames(40);
        Listen(GameInput.Fire, "any ");
        Listen(GameInput.Fire, "second ", joystick: 1);
        first.Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        m_rig.Frames(1);
        first.Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, false);
        m_rig.Frames(1);
        second.Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        m_rig.Frames(1);
        Assert.Equal(["any down", "any up", "second down"], m_heard);
    }

    [Fact]
    public void The_sprites_of_a_control_follow_the_device()
    {
        using var gamepad = new VirtualGamepad();
        m_rig.Frames(40);
        GlyphLookupSystem glyphs = QXInputModule.Current!.GlyphLookupSystem;
        Assert.True(glyphs.TryGetGlyphForGameInput(GameInput.Fire, InputType.Keyboard, out Sprite? key));
        Assert.True(glyphs.TryGetGlyphForGameInput(GameInput.Fire, InputType.DefaultController, out Sprite? button));
        Assert.Equal((Engine.Resources.Load<Sprite>("input_key_space"), Engine.Resources.Load<Sprite>("input_pad_south")), (key, button));
        Assert.False(glyphs.TryGetGlyphForGameInput(GameInput.Fire, InputType.Remote, out _));
    }

    private void Listen(GameInput gameInput, string name, int joystick = ControlMapping.AnyJoystick)
    {
        ControlMapping.Subscribe(gameInput, _ => m_heard.Add(name + "down"), InputTrigger.Down, joystick);
        ControlMapping.Subscribe(gameInput, _ => m_heard.Add(name + "held"), InputTrigger.Held, joystick);
        ControlMapping.Subscribe(gameInput, _ => m_heard.Add(name + "up"), InputTrigger.Up, joystick);
    }

    private void Press(KeyCode key, bool down, int frames)
    {
        DeviceInput.Key(key, down);
        m_rig.Frames(frames);
    }
}
