using System.Text.RegularExpressions;
using Corvane.Input;
using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Corvane.Ui.Framework;
using Engine.Tests;
using SDL;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class ControlRemappingTests
{
    [Fact]
    public void Each_control_takes_the_next_key_that_is_still_free()
    {
        using var game = new InputRig(menus: true);
        DeviceInput.Key(KeyCode.Return, true);
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);
        game.Frames(60);
        DeviceInput.Key(KeyCode.Return, false);                             // what opened the dialog is no answer
        game.Frames(5);
        foreach (KeyCode key in (KeyCode[])[KeyCode.J, KeyCode.J, KeyCode.K, KeyCode.Return])
        {
            Assert.True(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.control_remapping));
            Press(game, key);
        }
        game.Frames(60);
        Assert.True(DialogSystem.Instance.Empty);

        List<GameInput> heard = Listen();
        Press(game, KeyCode.J);
        Press(game, KeyCode.K);
        Press(game, KeyCode.LeftArrow);
        Press(game, KeyCode.Return);
        Assert.Equal([GameInput.SteerLeft, GameInput.SteerRight, GameInput.Fire], heard);
    }

    [Theory]
    [InlineData(KeyCode.J, GameInput.Fire)]
    [InlineData(KeyCode.MouseRight, GameInput.SteerLeft)]                   // the player gives it something else to do
    public void The_right_mouse_button_fires_whatever_keys_do(KeyCode steersLeft, GameInput done)
    {
        using var game = new InputRig(menus: true);
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);
        game.Frames(60);
        Array.ForEach([steersLeft, KeyCode.K, KeyCode.L], key => Press(game, key));
        game.Frames(60);
        List<GameInput> heard = Listen();
        Press(game, KeyCode.MouseRight);
        Press(game, KeyCode.L);
        Assert.Equal([done, GameInput.Fire], heard);
    }

    [Fact]
    public void Whoever_leaves_early_keeps_what_was_chosen_until_then()
    {
        using var game = new InputRig(menus: true);
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);
        game.Frames(60);
        Press(game, KeyCode.J);
        Press(game, KeyCode.Escape);
        game.Frames(60);
        List<GameInput> heard = Listen();
        Press(game, KeyCode.J);
        Press(game, KeyCode.LeftArrow);
        Press(game, KeyCode.RightArrow);
        Assert.Equal([GameInput.SteerLeft, GameInput.SteerRight], heard);
        Assert.True(CountAsChanged());

        // a key for the left that still steers to the right would steer nowhere
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);
        game.Frames(60);
        Press(game, KeyCode.RightArrow);
        Press(game, KeyCode.Escape);
        game.Frames(60);
        heard.Clear();
        Press(game, KeyCode.J);
        Press(game, KeyCode.RightArrow);
        Assert.Equal([GameInput.SteerLeft, GameInput.SteerRight], heard);
    }

    /// <summary>The dialog takes each key as an answer, so that keys find it in the settings.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void There_is_a_way_back_to_the_usual_keys(bool byKeys)
    {
        using var game = new InputRig(menus: true);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        game.Frames(90);
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);
        game.Frames(60);
        Array.ForEach([KeyCode.J, KeyCode.K, KeyCode.L], key => Press(game, key));
        game.Frames(60);
        Assert.True(CountAsChanged());
        if (byKeys)
        {
            Array.ForEach([KeyCode.LeftArrow, KeyCode.LeftArrow, KeyCode.Return], key => Press(game, key));
        }
        else
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);
            game.Frames(60);
            Scenes.FindComponent<Corvane.Screens.Settings.ControlRemappingDialog>()!.Action_TakeUsual();
        }
        game.Frames(60);
        List<GameInput> heard = Listen();
        Press(game, KeyCode.J);
        Press(game, KeyCode.LeftArrow);
        Assert.Equal([GameInput.SteerLeft], heard);
        Assert.False(CountAsChanged());
    }

    /// <summary>A stick's value is turned round before it is cut off, not after.</summary>
    /// <param name="isMixedUp">As earlier versions have saved it.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_value_passes_keeps_its_order_when_controls_are_saved(bool isMixedUp)
    {
        using var game = new InputRig(menus: true);
        Corvane.Input.Bindings.ActiveGameInputBindings controls = QXInputModule.Current!.GetInputMonitor<InputMonitor>()!.CurrentBindings;
        IReadOnlyList<(string Controls, bool IsRemapped)> before = controls.Describe();
        controls.Restore(isMixedUp ? [.. before.Select(set => (Regex.Replace(set.Controls, @"(?<=""ModifierNames"":\[)[^]]+", names => string.Join(',', names.Value.Split(',').Reverse())), set.IsRemapped))] : before);
        Assert.Equal(before, controls.Describe());
    }

    [Fact]
    public void Own_keys_and_the_usual_ones_are_still_there_after_a_restart()
    {
        string before = Paths.Writable;
        Paths.Writable = Directory.CreateTempSubdirectory().FullName;
        try
        {
            using (var game = new InputRig(menus: true, saves: true))
            {
                DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);
                game.Frames(60);
                Array.ForEach([KeyCode.J, KeyCode.K, KeyCode.L], key => Press(game, key));
                game.Frames(60);
            }
            using (var game = new InputRig(menus: true, saves: true))
            {
                Assert.True(CountAsChanged());
                DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);
                game.Frames(60);
                Scenes.FindComponent<Corvane.Screens.Settings.ControlRemappingDialog>()!.Action_TakeUsual();
                game.Frames(60);
            }
            using var last = new InputRig(menus: true, saves: true);
            Assert.False(CountAsChanged());
        }
        finally
        {
            Paths.Writable = before;
        }
    }

    [Fact]
    public void A_gamepad_keeps_controls_of_its_own_also_on_a_stick()
    {
        using var game = new InputRig(menus: true);
        using var gamepad = new VirtualGamepad();
        game.Frames(250);                                                   // until it is noticed
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);
        game.Frames(60);
        Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, -32000);
        Press(game, KeyCode.J);                                             // the gamepad was used first
        Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, 32000);
        Assert.True(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.control_remapping));
        PressButton(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH);
        game.Frames(60);
        Assert.True(DialogSystem.Instance.Empty);

        List<GameInput> heard = Listen();
        Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, 32000);
        PressButton(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH);
        Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, -32000);
        Press(game, KeyCode.LeftArrow);                                     // keys do what they did
        Assert.Equal([GameInput.SteerRight, GameInput.Fire, GameInput.SteerLeft, GameInput.SteerLeft], heard);

        void Tilt(SDL_GamepadAxis axis, short value)
        {
            gamepad.Tilt(axis, value);
            game.Frames(3);
            gamepad.Tilt(axis, 0);
            game.Frames(6);
        }

        void PressButton(SDL_GamepadButton button)
        {
            gamepad.Press(button, true);
            game.Frames(3);
            gamepad.Press(button, false);
            game.Frames(6);
        }
    }

    /// <summary>Controls that the player has changed do not follow those with which a later version comes.</summary>
    private static bool CountAsChanged() => QXInputModule.Current!.GetInputMonitor<InputMonitor>()!.CurrentBindings.Describe().Any(set => set.IsRemapped);

    private static List<GameInput> Listen()
    {
        List<GameInput> heard = [];
        foreach (GameInput input in (GameInput[])[GameInput.SteerLeft, GameInput.SteerRight, GameInput.Fire])
        {
            ControlMapping.Subscribe(input, _ => heard.Add(input), InputTrigger.Down);
        }
        return heard;
    }

    private static void Press(InputRig game, KeyCode key)
    {
        Set(true);
        game.Frames(3);
        Set(false);
        game.Frames(6);

        void Set(bool isDown)
        {
            if (key == KeyCode.MouseRight)
            {
                DeviceInput.MouseButton(3, isDown, default);
            }
            else
            {
                DeviceInput.Key(key, isDown);
            }
        }
    }
}
