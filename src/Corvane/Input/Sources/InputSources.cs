namespace Corvane.Input;

/// <summary>Where touches come from.</summary>
public interface IInputTouchSource
{
    int GetTouchCount();

    Touch GetTouch(int index);

    /// <summary>The device's acceleration.</summary>
    Vector3 GetTilt();
}

/// <summary>Where a pointer comes from.</summary>
public interface IInputPointerSource
{
    /// <summary>Pixels from the lower left corner.</summary>
    Vector3 GetPosition();

    float GetScrollWheelDelta();
}

/// <summary>The fingers on the screen, and the held left mouse button.</summary>
public sealed class SourceTouchScreen : IInputTouchSource
{
    public int GetTouchCount() => Engine.Input.Touches.Count;

    public Touch GetTouch(int index) => Engine.Input.Touches[index];

    public Vector3 GetTilt() => Engine.Input.Acceleration;
}

public sealed class SourceMouse : IInputPointerSource
{
    public Vector3 GetPosition() => new(Engine.Input.MousePosition, 0);

    public float GetScrollWheelDelta() => Engine.Input.ScrollDelta.Y;
}

/// <summary>The keys and axes of keyboard, mouse and gamepads.</summary>
public sealed class SourceController
{
    public bool GetKey(KeyCode key) => Engine.Input.GetKey(key);

    public bool GetKeyDown(KeyCode key) => Engine.Input.GetKeyDown(key);

    public bool GetKeyUp(KeyCode key) => Engine.Input.GetKeyUp(key);

    public float GetAxis(string axis) => Engine.Input.GetAxis(axis);
}

/// <summary>The devices that an input monitor reads.</summary>
public sealed class SourceProvider
{
    public IInputPointerSource PointerSource { get; } = new SourceMouse();

    public IInputTouchSource TouchSource { get; } = new SourceTouchScreen();

    public SourceController KeySource { get; } = new();

    public SourceController AxisSource => KeySource;
}
