using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Turns the stars of the night sky, the faster the faster the player drives.</summary>
public sealed class SpinCubeMap : Component
{
    /// <summary>Degrees about each axis for every metre.</summary>
    private readonly Vector3 m_rotationVector = new(0, 0.02f, 0);
    private Vector3 m_currentRotation;

    protected override void Update()
    {
        if (SceneRenderer.Current is { } picture)
        {
            float speed = RaceScene.Player?.CurrentSpeed ?? 1;
            m_currentRotation += speed * Time.Delta * m_rotationVector;
            picture.StarRotation = Matrix4x4.CreateFromQuaternion(Maths.Euler(m_currentRotation));
        }
    }

    protected override void OnDisable()
    {
        if (SceneRenderer.Current is { } picture)
        {
            picture.StarRotation = Matrix4x4.Identity;
        }
    }
}
