namespace Corvane.Race.Presentation;

/// <summary>Turns a canvas in the world towards the player and keeps it as large as if it lay on the screen, until it is far away.</summary>
[ExecutionOrder(1200)]
public sealed class FacesCamera : Component
{
    private readonly float m_shrinkFrom = 35;
    private readonly float m_hideFrom = 90;

    protected override void LateUpdate()
    {
        if (Camera.Main is not { } camera)
        {
            return;
        }
        float depth = Vector3.Dot(Transform.Position - camera.Transform.Position, camera.Transform.Forward);
        float unit = 2 * MathF.Tan(camera.FieldOfView * Maths.DegreesToRadians / 2) / 1080;
        Transform.Rotation = camera.Transform.Rotation;
        Transform.LocalScale = new Vector3(depth > 0 && depth < m_hideFrom ? unit * Math.Min(depth, m_shrinkFrom) : 0);
    }
}
