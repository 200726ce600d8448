using System.Globalization;

namespace Corvane.Input.Processors;

/// <summary>Aims a binding for any gamepad at a single one.</summary>
public static class InputUtilities
{
    private const string AxisPrefix = "Axis ";
    private const int AxisCount = 28;

    private static readonly string[,] s_indexedAxes = NameAxes();

    /// <summary>The same button on one gamepad; anything that is no button of "any gamepad" stays as it is.</summary>
    public static KeyCode GetJoystickMappedKeyCode(KeyCode key, int joystickIndex)
    {
        int button = key - KeyCode.GamepadSouth;
        return button is >= 0 and < Engine.Input.GamepadButtons && joystickIndex is >= 0 and < Engine.Input.MostGamepads
            ? KeyCode.FirstGamepad + (joystickIndex * Engine.Input.GamepadButtons) + button
            : key;
    }

    /// <summary>The same axis on one gamepad; any other name stays as it is.</summary>
    public static string GetJoystickMappedAxis(string axis, int joystickIndex) =>
        joystickIndex is >= 0 and < Engine.Input.MostGamepads && axis.StartsWith(AxisPrefix, StringComparison.Ordinal)
            && int.TryParse(axis.AsSpan(AxisPrefix.Length), NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number is >= 1 and <= AxisCount
            ? s_indexedAxes[joystickIndex, number - 1]
            : axis;

    /// <summary>Which gamepad a button belongs to, or -1.</summary>
    public static int GetJoystickIndexForKeyCode(KeyCode key)
    {
        int button = key - KeyCode.FirstGamepad;
        return button >= 0 && button < Engine.Input.MostGamepads * Engine.Input.GamepadButtons ? button / Engine.Input.GamepadButtons : -1;
    }

    /// <summary>Which gamepad an axis belongs to, or -1.</summary>
    public static int GetJoystickIndexForAxis(string axis)
    {
        for (int gamepad = 0; gamepad < Engine.Input.MostGamepads; gamepad++)
        {
            for (int i = 0; i < AxisCount; i++)
            {
                if (s_indexedAxes[gamepad, i] == axis)
                {
                    return gamepad;
                }
            }
        }
        return -1;
    }

    /// <summary>The first gamepad that holds this button of "any gamepad" right now, or -1.</summary>
    public static int GetJoystickIndexForKeyCodeMakingInput(KeyCode key)
    {
        for (int i = 0; i < Engine.Input.MostGamepads; i++)
        {
            KeyCode own = GetJoystickMappedKeyCode(key, i);
            if (own != key && Engine.Input.GetKey(own))
            {
                return i;
            }
        }
        return -1;
    }

    public static bool IsMouseKeyCode(KeyCode key) => key is >= KeyCode.MouseLeft and <= KeyCode.Mouse6;

    private static string[,] NameAxes()
    {
        var names = new string[Engine.Input.MostGamepads, AxisCount];
        for (int gamepad = 0; gamepad < Engine.Input.MostGamepads; gamepad++)
        {
            for (int axis = 0; axis < AxisCount; axis++)
            {
                names[gamepad, axis] = string.Create(CultureInfo.InvariantCulture, $"Joystick {gamepad + 1} {AxisPrefix}{axis + 1}");
            }
        }
        return names;
    }
}
