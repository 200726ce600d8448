namespace Corvane.Race.Presentation;

/// <summary>Lets particles rest as long as the place around this object is not in the race's picture.</summary>
[ExecutionOrder(FrameOrder.Camera + 1)]
public sealed class ParticleCulling : Component
{
    private readonly float m_cullingRadius = 10;
    private readonly ParticleSystem[] m_target = [];
    private bool m_isSeen = true;

    protected override void LateUpdate()
    {
        if (CameraController.Instance.OrNull()?.MainCamera is { } camera && IsSeen(camera) != m_isSeen)
        {
            m_isSeen = !m_isSeen;
            foreach (ParticleSystem particles in m_target.Where(particles => particles.OrNull() is not null))
            {
                particles.SceneObject.SetActive(m_isSeen);
            }
        }
    }

    /// <summary>The picture is a pyramid; a ball is outside of it when it lies beyond one of its sides.</summary>
    private bool IsSeen(Camera camera)
    {
        Transform eye = camera.Transform;
        Vector3 way = Transform.Position - eye.Position;
        float ahead = Vector3.Dot(way, eye.Forward), up = MathF.Tan(camera.FieldOfView * Maths.DegreesToRadians / 2);
        return ahead > -m_cullingRadius && IsWithin(Vector3.Dot(way, eye.Up), up) && IsWithin(Vector3.Dot(way, eye.Right), up * camera.Aspect);

        bool IsWithin(float aside, float slope) => (Math.Abs(aside) - (slope * ahead)) / MathF.Sqrt(1 + (slope * slope)) < m_cullingRadius;
    }
}
