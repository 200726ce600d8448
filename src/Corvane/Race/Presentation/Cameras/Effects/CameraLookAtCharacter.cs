using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Turns its object towards the player's racer, each axis in its own time.</summary>
[ExecutionOrder(FrameOrder.Markers)]
public sealed class CameraLookAtCharacter : Component
{
    private readonly Vector3 m_smoothing;
    private Vector3 m_rotationSmoothingVec;
    private Vector3 m_up;

    protected override void Awake() => m_up = Transform.Up;

    protected override void LateUpdate()
    {
        if (RaceScene.Player is not { } player || Time.Delta == 0)
        {
            return;
        }
        Vector3 target = Maths.EulerAngles(Maths.LookRotation(Maths.Normalise(player.Transform.Position - Transform.Position), m_up));
        Vector3 current = Maths.EulerAngles(Maths.LookRotation(Transform.Forward, m_up));
        Vector3 nearest = current + new Vector3(Maths.DeltaAngle(current.X, target.X), Maths.DeltaAngle(current.Y, target.Y), Maths.DeltaAngle(current.Z, target.Z));
        Transform.Rotation = Maths.Euler(current.SmoothDampIndependentAxis(nearest, ref m_rotationSmoothingVec, m_smoothing));
    }
}
