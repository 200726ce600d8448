/*
 * Drives the opacity of its groups and images from one progress value, which UpdateAlpha turns
 * into alpha. StartAlphaFade stops the fade under way, goes back to the start and lets a glide
 * feed UpdateAlpha; reaching 1 raises the completion event. Disabling stops the fade and shows the
 * start again.
 */
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Fades groups and pictures in or out, and tells when that is so far that the next thing may begin.</summary>
public sealed class UIAlphaAnimator : Component
{
    private readonly CanvasGroup[] m_canvasGroups = [];
    private readonly Image[] m_images = [];
    private readonly Direction m_direction;
    private readonly float m_duration;
    private readonly float m_overlapThreshold = 0.5f;
    private readonly bool m_playOnEnable;
    private readonly bool m_forceStartAlpha = true;
    private readonly EngineEvent m_onOverlapThreshold = new();
    private readonly EngineEvent m_onAnimationComplete = new();
    private Routine? m_fade;

    public enum Direction { FadeIn, FadeOut }

    public void StartAlphaFade()
    {
        StopRoutine(m_fade);
        SetStartAlpha();
        // Without a duration the end is shown at once, and completion is told but not the overlap.
        if (m_duration <= 0)
        {
            UpdateAlpha(1);
            return;
        }
        bool isOverlapTold = false;
        m_fade = StartRoutine(CurveSteps.Glide(m_duration, share =>
        {
            UpdateAlpha(share);
            // The flag lets the event through once in a fade; a step that lands on 1 raises
            // completion alone.
            if (!isOverlapTold && share < 1 && share >= m_overlapThreshold)
            {
                isOverlapTold = true;
                m_onOverlapThreshold.Invoke();
            }
        }));
    }

    public void SetStartAlpha() => UpdateAlpha(0);

    /// <summary>Shows a place on the way, from 0 to 1.</summary>
    public void UpdateAlpha(float progress)
    {
        AnimationCurve? curve = QXUIEffectManager.Instance.OrNull()?.AttackFeedbackAlphaCurve;
        // Progress is stretched over the curve: 0.5 on a curve ending at 2 reads it at 1. Without
        // a curve, 0.25 gives alpha 0.25 fading in and 0.75 fading out.
        float way = curve?.Evaluate(curve.LastTime * progress) ?? progress, alpha = m_direction == Direction.FadeIn ? way : 1 - way;
        foreach (CanvasGroup group in m_canvasGroups)
        {
            group.Alpha = alpha;
        }
        foreach (Image image in m_images)
        {
            image.Colour = image.Colour with { A = alpha };
        }
        if (progress >= 1)
        {
            m_onAnimationComplete.Invoke();
        }
    }

    protected override void OnEnable()
    {
        if (m_forceStartAlpha)
        {
            SetStartAlpha();
        }
        if (m_playOnEnable)
        {
            StartAlphaFade();
        }
    }

    protected override void OnDisable()
    {
        StopRoutine(m_fade);
        SetStartAlpha();
    }
}
