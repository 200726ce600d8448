using Tarvo.Enums;

namespace Corvane.Input;

/// <summary>Hears of a button or axis: from which gamepad, for which game input, how strongly, from which kind of device.</summary>
public delegate void ButtonHandler(int joystickIndex, GameInput gameInput, float value, InputType inputType);

/// <summary>A source of button events.</summary>
public interface IInputButton
{
    /// <summary>Comes each frame while the button is held.</summary>
    event ButtonHandler? ButtonHandlers;

    event ButtonHandler? ButtonDownHandlers;

    event ButtonHandler? ButtonUpHandlers;
}

/// <summary>A source of axis events.</summary>
public interface IInputAxis
{
    /// <summary>Comes when an axis leaves its rest.</summary>
    event ButtonHandler? AxisStartHandlers;

    /// <summary>Comes each further frame while the axis is out of its rest.</summary>
    event ButtonHandler? AxisHandlers;

    event ButtonHandler? AxisEndHandlers;
}
