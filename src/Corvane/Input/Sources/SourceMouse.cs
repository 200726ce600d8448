namespace Corvane.Input.Sources;

public sealed class SourceMouse : IInputPointerSource
{
    public Vector3 GetPosition() => new(Engine.Input.MousePosition, 0);

    public float GetScrollWheelDelta() => Engine.Input.ScrollDelta.Y;
}
