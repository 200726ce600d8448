using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Swings the camera round the player's racer into the new view, so that the racer stays in the picture.</summary>
public sealed class RotateAroundPlayerCameraTransition : CameraTransition
{
    private readonly AnimationCurve? m_smoothingRotation;
    private readonly AnimationCurve? m_smoothingDistance;
    private readonly AnimationCurve? m_smoothingFOV;
    private readonly float m_duration = 1;
    private float m_lerpProgress = 1;
    private float m_fovOffset;

    /// <summary>Degrees round and up: by how much the old view turned, and stood elsewhere, than the new one.</summary>
    private Vector2 m_rotationOffset;
    private Vector2 m_positionOffset;
    private float m_initialPivotDistance;

    private static Vector3 Pivot => RaceScene.Player?.Transform.Position ?? default;

    public override void Prepare(Transform cameraTransform, float cameraAngle, CameraProxy newProxy)
    {
        Vector3 before = cameraTransform.Position - Pivot, after = newProxy.Transform.Position - Pivot;
        m_rotationOffset = Between(newProxy.Transform.Forward, cameraTransform.Forward);
        m_positionOffset = Between(after, before);
        if ((m_rotationOffset.X < 0) != (m_positionOffset.X < 0))
        {
            m_rotationOffset.X += m_rotationOffset.X < 0 ? 360 : -360;      // it turns the way it travels
        }
        (m_initialPivotDistance, m_fovOffset) = (before.Length(), cameraAngle - newProxy.getFieldOfView);
        (m_lerpProgress, TransitionInProgress) = (0, true);
    }

    public override LightweightTransform ProcessTransformTransition(LightweightTransform from, LightweightTransform to)
    {
        if (m_lerpProgress < 1 && m_smoothingDistance is not null && m_smoothingRotation is not null)
        {
            m_lerpProgress = Advance(m_lerpProgress, m_duration);
            float left = 1 - Maths.Clamp01(m_smoothingRotation.Evaluate(m_lerpProgress));
            Vector3 way = to.Location - Pivot;
            float distance = Maths.Lerp(m_initialPivotDistance, way.Length(), m_smoothingDistance.Evaluate(m_lerpProgress));
            to.Location = Pivot + (Vector3.Transform(Vector3.UnitZ, Turn(Maths.LookRotation(way), m_positionOffset * left)) * distance);
            to.Orientation = Turn(to.Orientation, m_rotationOffset * left);
        }
        TransitionInProgress = m_lerpProgress < 1;
        return to;
    }

    public override float ProcessFOVTransition(float from, float to) =>
        m_lerpProgress < 1 && m_smoothingFOV is not null ? to + (m_fovOffset * (1 - Maths.Clamp01(m_smoothingFOV.Evaluate(m_lerpProgress)))) : to;

    private static Quaternion Turn(Quaternion look, Vector2 degrees) =>
        Maths.AngleAxis(degrees.X, Vector3.UnitY) * Maths.AngleAxis(degrees.Y, Vector3.Transform(-Vector3.UnitX, look)) * look;

    private static Vector2 Between(Vector3 from, Vector3 to) => new(Maths.DeltaAngle(Heading(from), Heading(to)), Pitch(to) - Pitch(from));

    private static float Heading(Vector3 way) => MathF.Atan2(way.X, way.Z) * Maths.RadiansToDegrees;

    private static float Pitch(Vector3 way) => MathF.Asin(Maths.Normalise(way).Y) * Maths.RadiansToDegrees;
}
