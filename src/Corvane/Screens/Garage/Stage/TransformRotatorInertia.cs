namespace Corvane.Screens.Garage;

/// <summary>Turns its object: on its own momentum, towards a wanted rotation, or slowly for ever, whichever of these comes first.</summary>
public sealed class TransformRotatorInertia : Component
{
    private const float Standing = 1e-10f;
    private const float Equal = 0.999999f;

    private readonly float m_velocityDecelerate;
    private readonly float m_velocityAccelerationFactor;
    private readonly float m_targetRotationSpeed = 3;
    private readonly Vector3 m_idleRotationAxis = Vector3.UnitY;

    /// <summary>Degrees a second.</summary>
    private readonly float m_idleRotationSpeed;

    private bool m_idleAutomation;
    private Quaternion? m_targetRotation;

    /// <summary>Its direction is the axis, its length degrees a second.</summary>
    private Vector3 m_velocity;

    public void SetRotation(Quaternion rotation)
    {
        SetTargetRotation(rotation);
        Transform.Rotation = rotation;
    }

    public void SetTargetRotation(Quaternion rotation) => (m_velocity, m_targetRotation) = (default, rotation);

    /// <summary>Pushes the object for the length of this frame.</summary>
    public void ApplyVelocity(Vector3 addedVelocity) => m_velocity += addedVelocity * m_velocityAccelerationFactor * Time.Delta;

    /// <summary>Lets the object turn by itself as long as nothing else turns it.</summary>
    public void ToggleAutomation(bool isOn) => m_idleAutomation = isOn;

    protected override void LateUpdate()
    {
        if (m_velocity.LengthSquared() >= Standing)
        {
            m_targetRotation = null;
            float speed = m_velocity.Length();
            Transform.Rotation *= Maths.AngleAxis(speed * Time.Delta, m_velocity / speed);
            m_velocity *= 1 - Maths.Clamp01(Time.Delta * m_velocityDecelerate);
        }
        else if (m_targetRotation is { } target)
        {
            Transform.Rotation = Quaternion.Lerp(Transform.Rotation, target, Maths.Clamp01(Time.Delta * m_targetRotationSpeed));
            m_targetRotation = Math.Abs(Quaternion.Dot(Transform.Rotation, target)) > Equal ? null : target;
        }
        else if (m_idleAutomation)
        {
            Transform.Rotation *= Maths.AngleAxis(m_idleRotationSpeed * Time.Delta, m_idleRotationAxis);
        }
    }
}
