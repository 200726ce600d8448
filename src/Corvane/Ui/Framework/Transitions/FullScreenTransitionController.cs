using System.Collections;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Covers the whole picture, so that what lies beneath can change unseen, and opens again.</summary>
public sealed class FullScreenTransitionController : Component
{
    private readonly FullScreenTransitionType m_type;
    private readonly TransitionVisualVariant m_visualVariant = TransitionVisualVariant.Default;
    private readonly CanvasGroup m_cover = null!;

    /// <summary>How the cover moves; without it, it fades.</summary>
    private readonly CoverWipe? m_wipe;
    private readonly float m_transitionInDuration = 0.25f;
    private readonly float m_transitionOutDuration = 0.25f;
    private readonly EngineEvent m_onTransitionIn = new();
    private readonly EngineEvent m_onTransitionInComplete = new();
    private readonly EngineEvent m_onTransitionOut = new();
    private readonly EngineEvent m_onTransitionOutComplete = new();
    private readonly EngineEvent m_onReset = new();
    private float m_covered;
    private float m_outDuration;
    private Action? m_midpoint;
    private Action? m_completion;
    private Routine? m_move;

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
        Move(1, duration > 0 ? duration : m_transitionInDuration, OnCovered);
        m_onTransitionIn.Invoke();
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
        StopRoutine(m_move);
        (m_midpoint, m_completion) = (null, null);
        Free();
        m_onReset.Invoke();
    }

    private void OnCovered()
    {
        CurrentState = State.HeldIn;
        m_onTransitionInComplete.Invoke();
        Call(ref m_midpoint);
        if (m_type == FullScreenTransitionType.Continuous && CurrentState == State.HeldIn)
        {
            Open();
        }
    }

    private void Open()
    {
        CurrentState = State.TransitioningOut;
        Move(0, m_outDuration > 0 ? m_outDuration : m_transitionOutDuration, () =>
        {
            Free();
            m_onTransitionOutComplete.Invoke();
            Call(ref m_completion);
        });
        m_onTransitionOut.Invoke();
    }

    private void Free()
    {
        CurrentState = State.HeldOut;
        Show(0);
        m_cover.SceneObject.SetActive(false);
    }

    private static void Call(ref Action? callback)
    {
        Action? due = callback;
        callback = null;
        due?.Invoke();
    }

    private void Move(float covered, float seconds, Action atEnd)
    {
        StopRoutine(m_move);
        m_move = StartRoutine(MoveTo(covered, seconds, atEnd));
    }

    private IEnumerator MoveTo(float covered, float seconds, Action atEnd)
    {
        float from = m_covered;
        for (float time = 0; time < seconds; time += Time.UnscaledDelta)
        {
            Show(float.Lerp(from, covered, EaseUtilities.OutCubic(time / seconds)));
            yield return null;
        }
        Show(covered);
        atEnd();
    }

    private void Show(float covered)
    {
        m_covered = covered;
        m_cover.Alpha = m_wipe.OrNull() is null ? covered : 1;
        m_wipe.OrNull()?.Show(covered, isLeaving: CurrentState == State.TransitioningOut);
    }
}
