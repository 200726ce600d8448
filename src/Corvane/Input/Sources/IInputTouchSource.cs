namespace Corvane.Input.Sources;

/// <summary>Where touches come from.</summary>
public interface IInputTouchSource
{
    int GetTouchCount();

    Touch GetTouch(int index);

    /// <summary>The device's acceleration.</summary>
    Vector3 GetTilt();
}
