using System.Collections;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Moves a hand towards what it points at and back again, the more urgently the longer nobody follows it.</summary>
public sealed class FTUEHintHandController : Component
{
    private readonly RectTransform? m_pointerRoot;

    /// <summary>The way there.</summary>
    private readonly Vector2 m_maximumOffset;

    /// <summary>Seconds there and back, unless the interface's own curve says so.</summary>
    private readonly float m_bounceDuration = 2;
    private readonly bool m_playWhenPaused = true;
    private readonly bool m_playOnEnable;
    private readonly bool m_useGlobalUrgencyCurve = true;
    private Routine? m_animation;
    private Vector2 m_cachedPosition;

    private RectTransform Pointer => m_pointerRoot.OrNull() ?? (RectTransform)Transform;

    public void StartAnimation()
    {
        StopAnimation();
        if (QXUIEffectManager.Instance is { } style)
        {
            m_cachedPosition = Pointer.AnchoredPosition;
            m_animation = StartRoutine(Point(style.FTUEHandBounceCurve, style.FTUEHandUrgencyCurve));
        }
    }

    /// <summary>Puts the hand back.</summary>
    public void StopAnimation()
    {
        if (m_animation is not null)
        {
            StopRoutine(m_animation);
            m_animation = null;
            Pointer.AnchoredPosition = m_cachedPosition;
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

    private IEnumerator Point(AnimationCurve way, AnimationCurve urgency)
    {
        Vector2 there = m_maximumOffset with { X = m_maximumOffset.X * Math.Sign(Pointer.LocalScale.X) };       // a hand that is turned round points the other way
        for (float lifetime = 0; ;)
        {
            float duration = Math.Max(m_useGlobalUrgencyCurve ? urgency.Evaluate(lifetime) : m_bounceDuration, Time.FixedStep), time = 0;
            for (; time <= duration; time += m_playWhenPaused ? Time.UnscaledDelta : Time.Delta)
            {
                Pointer.AnchoredPosition = m_cachedPosition + (there * way.Evaluate(way.LastTime * time / duration));
                yield return null;
            }
            lifetime += time;
        }
    }
}
