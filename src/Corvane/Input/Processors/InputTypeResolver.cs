using Corvane.Input.Mapping;

namespace Corvane.Input.Processors;

/// <summary>Decides which kind of device an event reports.</summary>
public static class InputTypeResolver
{
    public static InputType ResolveTouchInput() => Engine.Input.TouchedByFinger ? InputType.Touch : InputType.Mouse;

    /// <summary>What the binding set says; a set that leaves it open tells keyboard, mouse and gamepad apart by the key.</summary>
    public static InputType ResolveButtonInput(int joystickIndex, InputType inputTypeOverride, bool isMouse) =>
        inputTypeOverride != InputType.Unsupported ? inputTypeOverride
        : isMouse ? InputType.Mouse
        : joystickIndex < 0 ? InputType.Keyboard
        : InputType.DefaultController;
}
