using Corvane.Localisation;
using Corvane.Ui.Framework;
using Engine.Tests;
using SDL;

namespace Corvane.Tests;

/// <summary>Uses the controls of a page as a player does: points at them, or goes there by keys or gamepad.</summary>
public sealed class PlayerHand(Action<int> runFrames, PlayerHand.Device device) : IDisposable
{
    private const int MostSteps = 25;

    private static readonly (KeyCode Key, SDL_GamepadButton Button, Vector2 Way)[] s_ways =
    [
        (KeyCode.LeftArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT, -Vector2.UnitX), (KeyCode.RightArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT, Vector2.UnitX),
        (KeyCode.UpArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP, Vector2.UnitY), (KeyCode.DownArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN, -Vector2.UnitY),
    ];

    private readonly VirtualGamepad? m_gamepad = device == Device.Gamepad ? new() : null;

    public enum Device { Mouse, Finger, Keys, Gamepad }

    /// <summary>Whether the player touches what is meant, and does not go there.</summary>
    public bool Points => device is Device.Mouse or Device.Finger;

    private static Selectable? Selected => QXSelectableController.Instance!.CurrentlySelected;

    public void Dispose() => m_gamepad?.Dispose();

    /// <summary>Brings the control under the pointer or the selection, and presses it.</summary>
    public void Use(Selectable control)
    {
        if (device == Device.Mouse)
        {
            Vector2 place = CentreOf(control);
            DeviceInput.MoveMouse(place);
            runFrames(2);
            DeviceInput.MouseButton(1, true, place);
            runFrames(2);
            DeviceInput.MouseButton(1, false, place);
        }
        else if (device == Device.Finger)
        {
            DeviceInput.Finger(3, SDL_EventType.SDL_EVENT_FINGER_DOWN, CentreOf(control));
            runFrames(4);
            DeviceInput.Finger(3, SDL_EventType.SDL_EVENT_FINGER_UP, CentreOf(control));
        }
        else
        {
            GoTo(control);
            Press(KeyCode.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        }
        runFrames(40);
    }

    /// <summary>Presses a button of the page, or what stands for it on the device.</summary>
    public void Use(string label, KeyCode key, SDL_GamepadButton button)
    {
        if (Points)
        {
            Use(Button(label));
        }
        else
        {
            Press(key, button);
            runFrames(40);
        }
    }

    /// <summary>The button with this text on it, of which the id is given.</summary>
    public static QXButton Button(string label)
    {
        var buttons = new List<QXButton>();
        Scenes.FindComponents(includeInactive: false, buttons);
        return buttons.First(button => button.GetComponentInChildren<Text>()?.Content == StringTable.GetString(label));
    }

    private static Vector2 CentreOf(Selectable control) => ((RectTransform)control.Transform).ScreenRect.Centre;

    /// <summary>Goes the longer way first, and the other one where that leads no further.</summary>
    private void GoTo(Selectable control)
    {
        for (int step = 0; step < MostSteps && !ReferenceEquals(Selected, control); step++)
        {
            Selectable? before = Selected;
            Vector2 rest = before is null ? default : CentreOf(control) - CentreOf(before);
            foreach ((KeyCode key, SDL_GamepadButton button, _) in s_ways.OrderByDescending(way => Vector2.Dot(way.Way, rest)).Take(2))
            {
                Press(key, button);
                if (!ReferenceEquals(Selected, before))
                {
                    break;
                }
            }
        }
        Assert.True(ReferenceEquals(Selected, control), $"{device} cannot reach {control.Name}; they end at {Selected?.Name}");
    }

    private void Press(KeyCode key, SDL_GamepadButton button)
    {
        foreach (bool down in new[] { true, false })
        {
            if (m_gamepad is null)
            {
                DeviceInput.Key(key, down);
            }
            else
            {
                m_gamepad.Press(button, down);
            }
            runFrames(3);
        }
        runFrames(8);
    }
}
