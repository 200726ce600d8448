namespace Corvane.Race.Presentation;

/// <summary>Tells the camera beside it how far it sees, as a whole and things of each layer.</summary>
public sealed class CameraDrawDistanceConfiguration : Component
{
    private readonly float[] m_drawDistances = [.. Enumerable.Repeat(1000f, Layers.Count)];
    private readonly float m_farClipPlane = 200;

    protected override void Start()
    {
        Camera camera = GetComponent<Camera>()!;
        (camera.LayerCullDistances, camera.Far) = (m_drawDistances, m_farClipPlane);
    }
}
