namespace Corvane.Input.Sources;

/// <summary>Where a pointer comes from.</summary>
public interface IInputPointerSource
{
    /// <summary>Pixels from the lower left corner.</summary>
    Vector3 GetPosition();

    float GetScrollWheelDelta();
}
