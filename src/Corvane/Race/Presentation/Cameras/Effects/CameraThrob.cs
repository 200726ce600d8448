namespace Corvane.Race.Presentation;

/// <summary>Lets the picture swell for a moment.</summary>
[ExecutionOrder(FrameOrder.CameraShake)]
public sealed class CameraThrob : ComponentSingleton<CameraThrob>
{
    private readonly AnimationCurve m_throbCurve = new(new(0, 0), new(0.12f, 7), new(0.5f, 0));
    private CurveRunner m_curveRunner = null!;
    private Camera? m_camera;
    private float m_intensity = 1;

    /// <summary>Plays the swell anew.</summary>
    public static void Throb(float intensity)
    {
        if (Instance is { m_curveRunner: { } runner } throb)
        {
            runner.Reset(0);
            throb.m_intensity = intensity;
        }
    }

    protected override void Start()
    {
        m_camera = GetComponent<Camera>();
        m_curveRunner = new CurveRunner(m_throbCurve);
    }

    protected override void LateUpdate()
    {
        if (m_camera is { } camera && !m_curveRunner.Finished)
        {
            m_curveRunner.Update(Time.Delta);
            camera.FieldOfView += m_curveRunner.Evaluate() * m_intensity;
        }
    }
}
