namespace Corvane.Input.Sources;

/// <summary>The keys and axes of keyboard, mouse and gamepads.</summary>
public sealed class SourceController
{
    public bool GetKey(KeyCode key) => Engine.Input.GetKey(key);

    public bool GetKeyDown(KeyCode key) => Engine.Input.GetKeyDown(key);

    public bool GetKeyUp(KeyCode key) => Engine.Input.GetKeyUp(key);

    public float GetAxis(string axis) => Engine.Input.GetAxis(axis);
}
