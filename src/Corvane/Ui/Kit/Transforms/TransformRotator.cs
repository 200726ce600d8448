namespace Corvane.Ui.Kit;

/// <summary>Turns its object for ever, such as the rays behind a reward. It stands still with the game.</summary>
public sealed class TransformRotator : Component
{
    /// <summary>Degrees a second about each of the object's own axes.</summary>
    private readonly Vector3 m_rotationSpeed;

    protected override void Update() => Transform.Rotate(m_rotationSpeed * Time.Delta);
}
