/*
 * StartAnimation runs one endless routine that, in each cycle, reads four curves and sets the left
 * and right anchors of both bars from them. Only StopAnimation or disabling ends it. Starting
 * again first stops the running routine, so two never move the same bars.
 */
using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Runs two bars through a field while something of unknown length goes on. Curves say where their ends are.</summary>
public sealed class MenuSimpleThrobber : Component
{
    private readonly AnimationCurve m_backgroundMinX = new();
    private readonly AnimationCurve m_backgroundMaxX = new();
    private readonly AnimationCurve m_foregroundMinX = new();
    private readonly AnimationCurve m_foregroundMaxX = new();
    private readonly RectTransform m_backgroundImage = null!;
    private readonly RectTransform m_foregroundImage = null!;
    private readonly float m_cycleDuration = 3;
    private readonly bool m_randomizeStartTime;
    private readonly bool m_playOnEnable;
    private Routine? m_animation;

    public void StartAnimation()
    {
        StopAnimation();
        m_animation = StartRoutine(Throb());
    }

    /// <summary>Stops at once; the bars stay where they are.</summary>
    public void StopAnimation() => StopRoutine(m_animation);

    protected override void OnEnable()
    {
        if (m_playOnEnable)
        {
            StartAnimation();
        }
    }

    protected override void OnDisable() => StopAnimation();

    private IEnumerator Throb()
    {
        if (m_randomizeStartTime)
        {
            // Waits less than a second, so that several of these do not run in step; the bars are
            // switched on only afterwards.
            yield return new WaitForRealSeconds(Random.Shared.NextSingle());
        }
        m_backgroundImage.SceneObject.SetActive(true);
        m_foregroundImage.SceneObject.SetActive(true);
        // The length is asked for through a delegate, and the condition is always true, so the
        // repeat never ends by itself.
        yield return CurveSteps.Repeat(() => m_cycleDuration, share =>
        {
            Stretch(m_backgroundImage, m_backgroundMinX, m_backgroundMaxX, share);
            Stretch(m_foregroundImage, m_foregroundMinX, m_foregroundMaxX, share);
        }, static () => true);
    }

    private static void Stretch(RectTransform bar, AnimationCurve minimum, AnimationCurve maximum, float share)
    {
        // The share of the cycle is stretched over the curve's own length: at share 0.5 a curve
        // that ends at 2 is read at 1. Only X changes, so the bar keeps its height anchors.
        bar.AnchorMin = bar.AnchorMin with { X = minimum.Evaluate(minimum.LastTime * share) };
        bar.AnchorMax = bar.AnchorMax with { X = maximum.Evaluate(maximum.LastTime * share) };
    }
}
