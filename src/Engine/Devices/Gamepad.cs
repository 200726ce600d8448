namespace Engine;

/// <summary>A connected gamepad and where its sticks and triggers stand.</summary>
internal sealed class Gamepad(uint device, string name)
{
    public uint Device { get; } = device;

    public string Name { get; } = name;

    /// <summary>Left stick right and up, right stick right and up, left and right trigger.</summary>
    public float[] Axes { get; } = new float[Input.GamepadAxes];
}
