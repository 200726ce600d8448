namespace Corvane.Race.Presentation;

/// <summary>Stays ahead of the eye, so that what falls or hovers there is seen in passing.</summary>
public sealed class AirAhead : Component
{
    private readonly float m_ahead = 26;
    private readonly float m_above = 5;

    protected override void LateUpdate()
    {
        if (Camera.Main is { } camera)
        {
            Vector3 forward = camera.Transform.Forward;
            Transform.Position = camera.Transform.Position + (Maths.Normalise(forward with { Y = 0 }) * m_ahead) + new Vector3(0, m_above, 0);
        }
    }
}
