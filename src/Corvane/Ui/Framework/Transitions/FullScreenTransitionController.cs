using System.Collections;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Covers the whole picture, so that what lies beneath can change unseen, and opens again.</summary>
public sealed class FullScreenTransitionController : Component
{
    private readonly FullScreenTransitionType m_type;
    private readonly TransitionVisualVariant m_visualVariant = TransitionVisualVariant.Default;
    private readonly CanvasGroup m_cover = null!;
    private readonly float m_transitionInDuration = 0.25f;
    private readonly float m_transitionOutDuration = 0.25f;
    private float m_outDuration;
    private Action? m_midpoint;
    private Action? m_completion;
    private Routine? m_fade;

    public enum State
    {
        /// <summary>The picture is free.</summary>
        HeldOut,
        TransitioningIn,

        /// <summary>The picture is covered.</summary>
        HeldIn,
        TransitioningOut,
    }

    public FullScreenTransitionType Type => m_type;

    public TransitionVisualVariant VisualVariant => m_visualVariant;

    public State CurrentState { get; private set; }

    /// <summary>Covers the picture; false, and nothing happens, while a cover is under way.</summary>
    /// <param name="overrideDuration">The seconds that it takes; 0 for the usual ones. Where the cover opens by itself, half of them for each way.</param>
    /// <param name="midpoint">Comes once the picture is covered.</param>
    /// <param name="completion">Comes once it is free again.</param>
    public bool StartTransition(float overrideDuration, Action? midpoint, Action? completion)
    {
        if (CurrentState != State.HeldOut)
        {
            return false;
        }
        float duration = m_type == FullScreenTransitionType.Continuous ? overrideDuration / 2 : overrideDuration;
        (m_midpoint, m_completion, m_outDuration) = (midpoint, completion, duration);
        CurrentState = State.TransitioningIn;
        m_cover.SceneObject.SetActive(true);
        Fade(1, duration > 0 ? duration : m_transitionInDuration, OnCovered);
        return true;
    }

    /// <summary>Opens a cover that was held; false when the picture is not covered. What the start was told to do at the end comes before this.</summary>
    public bool ContinueTransition(float overrideDuration, Action? completion)
    {
        if (CurrentState != State.HeldIn)
        {
            return false;
        }
        (m_outDuration, m_completion) = (overrideDuration, m_completion ?? completion);
        Open();
        return true;
    }

    /// <summary>Takes the cover away at once. Nobody is called.</summary>
    public void ResetTransition()
    {
        StopRoutine(m_fade);
        (m_midpoint, m_completion) = (null, null);
        Free();
    }

    private void OnCovered()
    {
        CurrentState = State.HeldIn;
        Call(ref m_midpoint);
        if (m_type == FullScreenTransitionType.Continuous && CurrentState == State.HeldIn)
        {
            Open();
        }
    }

    private void Open()
    {
        CurrentState = State.TransitioningOut;
        Fade(0, m_outDuration > 0 ? m_outDuration : m_transitionOutDuration, () =>
        {
            Free();
            Call(ref m_completion);
        });
    }

    private void Free()
    {
        CurrentState = State.HeldOut;
        m_cover.Alpha = 0;
        m_cover.SceneObject.SetActive(false);
    }

    private static void Call(ref Action? callback)
    {
        Action? due = callback;
        callback = null;
        due?.Invoke();
    }

    private void Fade(float alpha, float seconds, Action atEnd)
    {
        StopRoutine(m_fade);
        m_fade = StartRoutine(FadeTo(alpha, seconds, atEnd));
    }

    private IEnumerator FadeTo(float alpha, float seconds, Action atEnd)
    {
        float from = m_cover.Alpha;
        for (float time = 0; time < seconds; time += Time.UnscaledDelta)
        {
            m_cover.Alpha = float.Lerp(from, alpha, EaseUtilities.OutCubic(time / seconds));
            yield return null;
        }
        m_cover.Alpha = alpha;
        atEnd();
    }
}
