using Corvane.Input.Mapping;
using Tarvo.Enums;

namespace Corvane.Input.Processors;

/// <summary>Hears of a button or axis: from which gamepad, for which game input, how strongly, from which kind of device.</summary>
public delegate void ButtonHandler(int joystickIndex, GameInput gameInput, float value, InputType inputType);
