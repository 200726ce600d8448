namespace Corvane.Input.Bindings;

/// <summary>Gestures of fingers and pointer that a game input may be bound to.</summary>
[Flags]
public enum FixedBindingFlags
{
    None = 0,
    BindToPointer = 1,
    BindToScrollWheel = 2,
    BindToTap = 4,
    BindToDoubleTap = 8,
    BindToTouch = 16,
    BindToTouchRelease = 32,
    BindToMultiTouch = 64,
    BindToMultiTouchRelease = 128,
    BindToHold = 256,
    BindToHoldPressure = 512,
}
