using System.Numerics;
using Corvane.App;
using Engine;
using Engine.Tests;
using SDL;

namespace Pictures.Commands;

/// <summary>Presses keys and moves the mouse. Places are counted from the lower left.</summary>
internal static class DeviceCommands
{
    public static readonly Command[] All =
    [
        new("press=KEY", "presses a key for a frame", static (stage, value) =>
        {
            Hold(stage, value, isDown: true);
            Hold(stage, value, isDown: false);
        }),
        new("click=X,Y", "clicks", static (stage, value) =>
        {
            Hold(stage, value, isDown: true);
            Hold(stage, value, isDown: false);
        }),
        new("finger=X,Y", "taps with a finger", static (stage, value) =>
        {
            foreach (SDL_EventType type in new[] { SDL_EventType.SDL_EVENT_FINGER_DOWN, SDL_EventType.SDL_EVENT_FINGER_UP })
            {
                DeviceInput.Finger(1, type, Command.Point(value));
                stage.Step();
            }
        }),
        new("hold=KEY", "holds a key down, or the mouse button with hold=X,Y", static (stage, value) => Hold(stage, value, isDown: true)),
        new("release=KEY", "lets it go", static (stage, value) => Hold(stage, value, isDown: false)),
        new("move=X,Y", "moves the mouse", static (stage, value) =>
        {
            DeviceInput.MoveMouse(Command.Point(value));
            stage.Step();
        }),
        new("wheel=NOTCHES", "turns its wheel; up is positive", static (stage, value) =>
        {
            DeviceInput.TurnWheel((float)Command.Number(value));
            stage.Step();
        }),
        new("gamepad=BUTTON", "presses a button of a gamepad, such as NORTH, and plugs one in before", static (stage, value) =>
        {
            VirtualGamepad gamepad = GetGamepad(stage);
            SDL_GamepadButton button = Command.Named<SDL_GamepadButton>("SDL_GAMEPAD_BUTTON_" + value);
            foreach (bool isDown in new[] { true, false })
            {
                gamepad.Press(button, isDown);
                stage.Step();
            }
        }),
        new("stick=X,Y", "tilts its left stick and leaves it there: stick=1,0 is fully right, stick=0,0 lets it go", static (stage, value) =>
        {
            VirtualGamepad gamepad = GetGamepad(stage);
            Vector2 way = Command.Point(value) * short.MaxValue;
            gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, (short)way.X);
            gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, (short)-way.Y);
            stage.Step();
        }),
        new("write=TEXT", "types into the field that was clicked", static (stage, value) =>
        {
            DeviceInput.Write(value);
            stage.Step();
        }),
        new("covered=SIDE,BOTTOM", "has something cover so many pixels at the left and at the bottom of the screen, such as its round corners", static (stage, value) =>
        {
            Vector2 covered = Command.Point(value);
            Screen.SetSize(Screen.Width, Screen.Height, safeArea: Rect.Between(covered, new Vector2(Screen.Width, Screen.Height)));
            stage.Step();
        }),
    ];

    private static VirtualGamepad? s_gamepad;

    /// <summary>The game looks for new gamepads only now and then, and would miss the first press.</summary>
    private static VirtualGamepad GetGamepad(Stage stage)
    {
        if (s_gamepad is null)
        {
            s_gamepad = new VirtualGamepad();
            stage.Wait(1);
        }
        return s_gamepad;
    }

    private static void Hold(Stage stage, string what, bool isDown)
    {
        if (what.Contains(','))
        {
            DeviceInput.MouseButton(1, isDown, Command.Point(what));
        }
        else
        {
            DeviceInput.Key(Command.Named<KeyCode>(what), isDown);
        }
        stage.Step();
    }
}
