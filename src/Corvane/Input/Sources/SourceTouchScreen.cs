namespace Corvane.Input.Sources;

/// <summary>The fingers on the screen, and the held left mouse button.</summary>
public sealed class SourceTouchScreen : IInputTouchSource
{
    public int GetTouchCount() => Engine.Input.Touches.Count;

    public Touch GetTouch(int index) => Engine.Input.Touches[index];

    public Vector3 GetTilt() => Engine.Input.Acceleration;
}
