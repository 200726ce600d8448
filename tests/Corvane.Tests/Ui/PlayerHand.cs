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
        if (Points)
        {
            Vector2 place = CentreOf(control);
            MoveTo(place, isDown: false);
            Point(SDL_EventType.SDL_EVENT_FINGER_DOWN, place);
            runFrames(2);
            Point(SDL_EventType.SDL_EVENT_FINGER_UP, place);
        }
        else
        {
            GoTo(control);
            Press(KeyCode.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        }
        runFrames(40);
    }

    /// <summary>Takes hold of something, pulls it along and lets it go once it rests.</summary>
    public void Drag(Vector2 from, Vector2 way)
    {
        MoveTo(from, isDown: false);
        Point(SDL_EventType.SDL_EVENT_FINGER_DOWN, from);
        runFrames(2);
        for (float share = 0.1f; share < 1.05f; share += 0.1f)
        {
            MoveTo(from + (way * share), isDown: true);
        }
        runFrames(30);
        Point(SDL_EventType.SDL_EVENT_FINGER_UP, from + way);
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

    /// <summary>A finger that is not down is nowhere.</summary>
    private void MoveTo(Vector2 place, bool isDown)
    {
        if (device == Device.Mouse)
        {
            DeviceInput.MoveMouse(place);
        }
        else if (isDown)
        {
            DeviceInput.Finger(3, SDL_EventType.SDL_EVENT_FINGER_MOTION, place);
        }
        runFrames(2);
    }

    private void Point(SDL_EventType type, Vector2 place)
    {
        if (device == Device.Mouse)
        {
            DeviceInput.MouseButton(1, type == SDL_EventType.SDL_EVENT_FINGER_DOWN, place);
        }
        else
        {
            DeviceInput.Finger(3, type, place);
        }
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
