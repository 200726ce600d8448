namespace Corvane.Race.Presentation;

/// <summary>Takes away the distance, turn and angle between the old view and the new one along curves.</summary>
public class SimpleCameraTransition : CameraTransition
{
    private readonly CameraTransitionData m_transitionData = new();
    private Vector3 m_positionLerpOffset;
    private Quaternion m_rotationalLerpOffset = Quaternion.Identity;
    private float m_rotationalLerpProgress;
    private float m_fovOffset;
    private float m_fovLerpProgress;

    protected float PositionLerpProgress { get; private set; }

    protected float MovementTime => m_transitionData.m_movementTime;

    public override void Prepare(Transform cameraTransform, float cameraAngle, CameraProxy newProxy)
    {
        Transform to = newProxy.Transform;
        m_positionLerpOffset = cameraTransform.Position - to.Position;
        m_rotationalLerpOffset = Quaternion.Conjugate(to.Rotation) * cameraTransform.Rotation;
        m_fovOffset = cameraAngle - newProxy.getFieldOfView;
        (PositionLerpProgress, m_rotationalLerpProgress, m_fovLerpProgress) = (0, 0, 0);
    }

    public override LightweightTransform ProcessTransformTransition(LightweightTransform from, LightweightTransform to)
    {
        if (PositionLerpProgress < 1 && m_transitionData.m_movementSmoothing is { } movement)
        {
            PositionLerpProgress = Advance(PositionLerpProgress, m_transitionData.m_movementTime);
            to.Location += (1 - Maths.Clamp01(movement.Evaluate(PositionLerpProgress))) * m_positionLerpOffset;
        }
        if (m_rotationalLerpProgress < 1 && m_transitionData.m_rotationSmoothing is { } rotation)
        {
            m_rotationalLerpProgress = Advance(m_rotationalLerpProgress, m_transitionData.m_rotationTime);
            to.Orientation *= Quaternion.Lerp(m_rotationalLerpOffset, Quaternion.Identity, Maths.Clamp01(rotation.Evaluate(m_rotationalLerpProgress)));
        }
        TransitionInProgress = PositionLerpProgress < 1 || m_rotationalLerpProgress < 1 || m_fovLerpProgress < 1;
        return to;
    }

    public override float ProcessFOVTransition(float from, float to)
    {
        if (m_fovLerpProgress >= 1 || m_transitionData.m_fovSmoothing is not { } smoothing)
        {
            return to;
        }
        m_fovLerpProgress = Advance(m_fovLerpProgress, m_transitionData.m_fovTime);
        return to + (m_fovOffset * (1 - Maths.Clamp01(smoothing.Evaluate(m_fovLerpProgress))));
    }
}
