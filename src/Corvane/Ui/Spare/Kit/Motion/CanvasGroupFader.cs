using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Fades a group in and out, from the opacity that it has.</summary>
public sealed class CanvasGroupFader : Component
{
    private readonly CanvasGroup m_canvasGroup = null!;
    private readonly float m_delay;
    private readonly float m_duration = 1;
    private readonly bool m_fadeInOnEnable;
    private readonly EngineEvent m_onFadeInComplete = new();
    private readonly EngineEvent m_onFadeOutComplete = new();
    private Routine? m_currentFade;

    public enum FadeType { FadeIn, FadeOut }

    public CanvasGroup CanvasGroup => m_canvasGroup;

    /// <summary>Tells the caller when it is done; nothing happens while the object is inactive, unless it is to be instant.</summary>
    public void FadeIn(bool instant = false, Action? onCompleteCallback = null) => Fade(FadeType.FadeIn, instant, onCompleteCallback);

    public void FadeOut(bool instant = false, Action? onCompleteCallback = null) => Fade(FadeType.FadeOut, instant, onCompleteCallback);

    public void Action_FadeIn(bool instant) => FadeIn(instant);

    public void Action_FadeOut(bool instant) => FadeOut(instant);

    public void StopAndCleanupFade() => RoutineUtils.StopUtilRoutine(ref m_currentFade);

    protected override void OnEnable()
    {
        if (m_fadeInOnEnable)
        {
            m_canvasGroup.Alpha = 0;
            FadeIn();
        }
    }

    protected override void OnDestroy() => StopAndCleanupFade();

    private void Fade(FadeType type, bool instant, Action? onCompleteCallback)
    {
        StopAndCleanupFade();
        if (instant)
        {
            m_canvasGroup.Alpha = type == FadeType.FadeIn ? 1 : 0;
            onCompleteCallback?.Invoke();
        }
        else if (SceneObject.ActiveInHierarchy)
        {
            m_currentFade = RoutineUtils.RunRoutine(Steps(type, onCompleteCallback));
        }
    }

    /// <summary>Goes on when the object is hidden meanwhile, so that whoever waits for the end hears of it.</summary>
    private IEnumerator Steps(FadeType type, Action? onCompleteCallback)
    {
        yield return RoutineUtils.WaitForRealSeconds(m_delay);
        float goal = type == FadeType.FadeIn ? 1 : 0;
        while (m_duration > 0 && m_canvasGroup.Alpha != goal)
        {
            m_canvasGroup.Alpha = Maths.Clamp01(m_canvasGroup.Alpha + ((goal > 0 ? Time.UnscaledDelta : -Time.UnscaledDelta) / m_duration));
            yield return null;
        }
        m_canvasGroup.Alpha = goal;
        onCompleteCallback?.Invoke();
        (type == FadeType.FadeIn ? m_onFadeInComplete : m_onFadeOutComplete).Invoke();
    }
}
