namespace Corvane.Race.Presentation;

/// <summary>Circles a racer.</summary>
public sealed class CameraCarRotateAround : CameraCarFollow
{
    private readonly float m_rotationSpeed = 30;

    public override void UpdateTransform(float deltaTime)
    {
        base.UpdateTransform(deltaTime);
        LatitudinalRotationAngle = (LatitudinalRotationAngle + (m_rotationSpeed * Time.Delta)) % 360;
    }
}
