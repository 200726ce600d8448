using System.Collections;

namespace Corvane.Race.Presentation;

/// <summary>Shows a swipe: a pointer glides from one place to another, while marks light up along its way one after the other.</summary>
public sealed class HUDGestureController : Component
{
    private readonly bool m_playOnEnable;
    private readonly SceneObject m_gestureRoot = null!;
    private readonly AnimationCurve m_chevronAlphaOverTime = new();
    private readonly Image[] m_chevrons = [];
    private readonly RectTransform m_pointerRoot = null!;
    private readonly Image m_pointerImage = null!;
    private readonly AnimationCurve m_pointerAlphaOverTime = new();
    private readonly float m_chevronOverlap = 0.5f;
    private readonly bool m_shouldLoop;
    private readonly Vector2 m_pointerAnchorEnd;
    private readonly Vector2 m_pointerAnchorStart;
    private float m_animationDuration = 1;
    private bool m_looping;
    private Routine? m_gesture;

    private bool IsPlaying => m_gesture is { IsDone: false };

    /// <summary>Seconds that a swipe takes; one under way keeps its own.</summary>
    public void GestureDuration(float seconds) => m_animationDuration = IsPlaying ? m_animationDuration : seconds;

    public void StartGestureAnimation()
    {
        m_looping = m_shouldLoop;
        if (!IsPlaying)
        {
            m_gesture = StartRoutine(Play());
        }
    }

    /// <summary>The player has done it: the swipe under way is the last.</summary>
    public void Event_TutorialGestureComplete() => m_looping = false;

    protected override void OnEnable()
    {
        if (m_playOnEnable)
        {
            StartGestureAnimation();
        }
    }

    private IEnumerator Play()
    {
        m_gestureRoot.SetActive(true);
        do
        {
            for (float time = 0; time <= m_animationDuration; time += Time.UnscaledDelta)
            {
                Show(time / m_animationDuration);
                yield return null;
            }
        }
        while (m_looping);
        m_gestureRoot.SetActive(false);
    }

    private void Show(float progress)
    {
        m_pointerRoot.AnchorMin = m_pointerRoot.AnchorMax = Vector2.Lerp(m_pointerAnchorStart, m_pointerAnchorEnd, EaseUtilities.InOutSinusoidal(progress));
        m_pointerImage.Colour = m_pointerImage.Colour.WithAlpha(m_pointerAlphaOverTime.Evaluate(progress * m_pointerAlphaOverTime.LastTime));
        float length = 1 / (m_chevronOverlap + (m_chevrons.Length * (1 - m_chevronOverlap)));
        for (int i = 0; i < m_chevrons.Length; i++)
        {
            float lit = (progress / length) - (i * (1 - m_chevronOverlap));
            m_chevrons[i].Colour = m_chevrons[i].Colour.WithAlpha(lit is >= 0 and <= 1 ? m_chevronAlphaOverTime.Evaluate(lit * m_chevronAlphaOverTime.LastTime) : 0);
        }
    }
}
