namespace Corvane.Race.Presentation;

/// <summary>Shakes the picture, as when a mine goes off under the player.</summary>
[ExecutionOrder(FrameOrder.CameraShake)]
public sealed class CameraWobble : ComponentSingleton<CameraWobble>
{
    private const float SleepThreshold = 1e-5f;

    private readonly Vector2 m_wobbleFrequency = new(7, 9);
    private readonly Vector2 m_wobbleAmplitude = new(0.05f, 0.07f);
    private readonly float m_smoothTime = 0.35f;
    private float m_timer;
    private float m_intensity;
    private float m_velocity;

    public static void WobbleCamera(float intensity) => Instance.OrNull()?.Wobble(intensity);

    protected override void LateUpdate()
    {
        m_timer += Time.Delta;
        m_intensity = Maths.SmoothDamp(m_intensity, 0, ref m_velocity, m_smoothTime);
        if (m_intensity >= SleepThreshold)
        {
            Vector2 offset = new Vector2(MathF.Sin(MathF.Tau * m_wobbleFrequency.X * m_timer), MathF.Sin(MathF.Tau * m_wobbleFrequency.Y * m_timer)) * m_wobbleAmplitude * m_intensity;
            Transform.Position += (Transform.Right * offset.X) + (Transform.Up * offset.Y);
        }
    }

    private void Wobble(float intensity) => (m_intensity, m_timer) = (intensity, 0);
}
