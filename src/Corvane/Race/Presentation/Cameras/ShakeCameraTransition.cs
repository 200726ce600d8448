namespace Corvane.Race.Presentation;

/// <summary>Leads into the new view like the simple one, and shakes on the way.</summary>
public sealed class ShakeCameraTransition : SimpleCameraTransition
{
    private readonly AnimationCurve? m_shakeCurve;
    private readonly Vector2 m_amplitude;

    /// <summary>Rounds a second.</summary>
    private readonly Vector2 m_frequency;

    public override LightweightTransform ProcessTransformTransition(LightweightTransform from, LightweightTransform to)
    {
        to = base.ProcessTransformTransition(from, to);
        if (PositionLerpProgress < 1 && m_shakeCurve is not null)
        {
            Vector2 phase = m_frequency * (MathF.Tau * MovementTime * PositionLerpProgress), sway = m_amplitude * m_shakeCurve.Evaluate(PositionLerpProgress);
            to.Location += new Vector3(MathF.Sin(phase.X) * sway.X, MathF.Sin(phase.Y) * sway.Y, 0);
        }
        return to;
    }
}
