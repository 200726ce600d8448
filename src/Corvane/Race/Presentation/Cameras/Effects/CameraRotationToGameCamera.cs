namespace Corvane.Race.Presentation;

/// <summary>Turns its object as far as the race's camera turns, or a share of that: for what is too far away to be driven past.</summary>
[ExecutionOrder(FrameOrder.Markers)]
public sealed class CameraRotationToGameCamera : Component
{
    private readonly float m_rotationMultiplier = 1;
    private Quaternion m_previousCameraQuaternion = Quaternion.Identity;

    protected override void LateUpdate()
    {
        if (CameraController.Instance.OrNull()?.MainCamera is { } camera)
        {
            Quaternion now = camera.Transform.Rotation, own = Transform.Rotation;
            Transform.Rotation = Quaternion.Lerp(own, own * (Quaternion.Inverse(m_previousCameraQuaternion) * now), m_rotationMultiplier);
            m_previousCameraQuaternion = now;
        }
    }
}
