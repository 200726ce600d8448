namespace Corvane.Race.Track;

/// <summary>Throws things in an arc from its place to its target.</summary>
public sealed class Spring : Component
{
    private readonly SceneObject? m_target;
    private readonly float m_springJumpArcHeight = 9.8f;
    private readonly float m_springJumpGravityMultiplier = 5;

    /// <summary>Metres a second, upwards.</summary>
    public float JumpVelocity => MathF.Sqrt(2 * m_springJumpGravityMultiplier * m_springJumpArcHeight);

    /// <summary>Seconds of the whole flight.</summary>
    public float TotalTime => 2 * JumpVelocity / m_springJumpGravityMultiplier;

    public Vector3 GetPositionAtTime(float time)
    {
        if (m_target.OrNull() is not { } target)
        {
            return default;
        }
        float height = (JumpVelocity * time) - (m_springJumpGravityMultiplier / 2 * time * time);
        return Maths.Lerp(Transform.Position, target.Transform.Position, time / TotalTime) + (Vector3.UnitY * height);
    }
}
