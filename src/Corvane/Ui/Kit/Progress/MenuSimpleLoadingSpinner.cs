namespace Corvane.Ui.Kit;

/// <summary>Turns two rings against each other while something loads. Each ring may have a dark twin, which falls behind and catches up.</summary>
public sealed class MenuSimpleLoadingSpinner : Component
{
    private readonly RectTransform? m_outerSegmentBright;
    private readonly RectTransform? m_outerSegmentDark;
    private readonly RectTransform? m_innerSegmentBright;
    private readonly RectTransform? m_innerSegmentDark;
    private readonly float m_cycleInSeconds = 3;
    private readonly float m_darkRingOffset;
    private readonly bool m_playOnEnable = true;
    private Routine? m_animation;

    public void Play()
    {
        if (m_animation is not { IsDone: false })
        {
            m_animation = StartRoutine(CurveSteps.Repeat(() => m_cycleInSeconds, Show, static () => true));
        }
    }

    public void Stop() => StopRoutine(m_animation);

    protected override void OnEnable()
    {
        if (m_playOnEnable)
        {
            Play();
        }
    }

    protected override void OnDisable() => Stop();

    private void Show(float share)
    {
        float angle = MathF.Tau * share, behind = m_darkRingOffset * MathF.Sin(MathF.PI * share);
        RotateRectTransform(m_outerSegmentBright, MathF.Tau - angle);
        RotateRectTransform(m_outerSegmentDark, MathF.Tau - angle + behind);
        RotateRectTransform(m_innerSegmentBright, angle);
        RotateRectTransform(m_innerSegmentDark, angle - behind);
    }

    private static void RotateRectTransform(RectTransform? target, float angle)
    {
        if (target.OrNull() is { } ring)
        {
            ring.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
        }
    }
}
