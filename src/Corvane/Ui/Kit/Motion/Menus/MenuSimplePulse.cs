using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets an element swell and shrink until it is told to stop.</summary>
public sealed class MenuSimplePulse : Component
{
    private readonly RectTransform? m_targetTransform;
    private readonly Vector2 m_maxScale = new(1.1f);
    private readonly float m_effectDuration = 2;
    private readonly EffectStyle m_effectStyle = EffectStyle.Pulsed;
    private readonly bool m_playWhenPaused = true;
    private readonly bool m_playOnEnable;
    private Vector3 m_cachedScale = Vector3.One;
    private Routine? m_animation;

    public enum EffectStyle { Smooth, Pulsed }

    private Transform Target => m_targetTransform.OrNull() ?? Transform;

    public void StartAnimation()
    {
        StopAnimation();
        if (QXUIEffectManager.Instance is { } style)
        {
            m_cachedScale = Target.LocalScale;
            AnimationCurve curve = m_effectStyle == EffectStyle.Pulsed ? style.EffectCurvePulse : style.EffectCurveSmooth;
            m_animation = StartRoutine(CurveSteps.Repeat(() => m_effectDuration, share => Show(curve.Evaluate(curve.LastTime * share)), static () => true, isGameTime: !m_playWhenPaused));
        }
    }

    /// <summary>Stops at once, at the element's own size.</summary>
    public void StopAnimation()
    {
        if (m_animation is { IsDone: false })
        {
            StopRoutine(m_animation);
            Target.LocalScale = m_cachedScale;
        }
    }

    protected override void OnEnable()
    {
        if (m_playOnEnable)
        {
            StartAnimation();
        }
    }

    protected override void OnDisable() => StopAnimation();

    private void Show(float share) => Target.LocalScale = new Vector3(Vector2.Lerp(new Vector2(m_cachedScale.X, m_cachedScale.Y), m_maxScale, share), m_cachedScale.Z);
}
