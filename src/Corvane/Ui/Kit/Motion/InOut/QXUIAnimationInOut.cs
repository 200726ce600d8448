using System.Collections;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Brings an element in and takes it out again along a curve. Turned round half-way, it goes back the way it came.</summary>
public abstract class QXUIAnimationInOut : Component
{
    private readonly AnimState m_initialState = AnimState.Out;
    private readonly AnimState m_animateToStateOnEnable = AnimState.In;
    private readonly bool m_useUnscaledTime = true;
    private readonly float m_animateInDelaySeconds;
    private readonly float m_animateOutDelaySeconds;

    /// <summary>After how long the element goes by itself; 0 lets it stay.</summary>
    private readonly float m_autoAnimateOutTimeoutSeconds;

    /// <summary>Whether an element that is switched off is switched on to come in.</summary>
    private readonly bool m_forceActivateSceneObjectBeforeAnimation;
    private readonly EngineEvent m_onAnimateIn = new();
    private readonly EngineEvent m_onAnimateInStart = new();
    private readonly EngineEvent m_onAnimateInComplete = new();
    private readonly EngineEvent m_onAnimateOut = new();
    private readonly EngineEvent m_onAnimateOutStart = new();
    private readonly EngineEvent m_onAnimateOutComplete = new();
    private float m_normalisedInOutProgress;
    private Routine? m_animation;

    public enum AnimState { None, In, Out, AnimatingIn, AnimatingOut }

    public AnimState CurrentState { get; private set; }

    public EngineEvent OnAnimateInComplete => m_onAnimateInComplete;

    public EngineEvent OnAnimateOutComplete => m_onAnimateOutComplete;

    /// <summary>The seconds that the way in takes.</summary>
    protected abstract float Length { get; }

    private bool IsOnItsWay => CurrentState is AnimState.AnimatingIn or AnimState.AnimatingOut;

    public void AnimateIn()
    {
        if (m_forceActivateSceneObjectBeforeAnimation)
        {
            SceneObject.SetActive(true);
        }
        Animate(AnimState.In, AnimState.AnimatingIn);
    }

    public void AnimateOut() => Animate(AnimState.Out, AnimState.AnimatingOut);

    /// <summary>Ends the way at once, with all that comes at its end.</summary>
    public void ForceFinishAnimation()
    {
        if (IsOnItsWay)
        {
            Arrive(CurrentState == AnimState.AnimatingIn);
        }
    }

    /// <summary>Shows the element as it is so many seconds after it began to come in.</summary>
    protected abstract void Show(float time);

    protected override void OnEnable()
    {
        CurrentState = m_initialState;
        m_normalisedInOutProgress = m_initialState == AnimState.In ? 1 : 0;
        Show(m_normalisedInOutProgress * Length);
        if (m_animateToStateOnEnable == AnimState.In)
        {
            AnimateIn();
        }
        else if (m_animateToStateOnEnable == AnimState.Out)
        {
            AnimateOut();
        }
    }

    protected override void OnDisable()
    {
        StopRoutine(m_animation);
        ForceFinishAnimation();
    }

    private void Animate(AnimState there, AnimState onItsWay)
    {
        if (CurrentState != there && CurrentState != onItsWay && SceneObject.ActiveInHierarchy)
        {
            StopRoutine(m_animation);
            bool isIn = there == AnimState.In;
            float delay = IsOnItsWay ? 0 : isIn ? m_animateInDelaySeconds : m_animateOutDelaySeconds;
            CurrentState = onItsWay;
            m_animation = StartRoutine(Run(isIn, delay));
        }
    }

    private IEnumerator Run(bool isIn, float delay)
    {
        (isIn ? m_onAnimateIn : m_onAnimateOut).Invoke();
        for (float time = 0; IsOnItsWay && time < delay; time += CurveSteps.Step(!m_useUnscaledTime))
        {
            yield return null;
        }
        if (IsOnItsWay)
        {
            (isIn ? m_onAnimateInStart : m_onAnimateOutStart).Invoke();
        }
        float goal = isIn ? 1 : 0;
        while (m_normalisedInOutProgress != goal)
        {
            float step = CurveSteps.Step(!m_useUnscaledTime) / Math.Max(Length, 0.001f);
            m_normalisedInOutProgress = Maths.Clamp01(m_normalisedInOutProgress + (isIn ? step : -step));
            Show(m_normalisedInOutProgress * Length);
            yield return null;
        }
        ForceFinishAnimation();                                             // unless somebody has done so on the way
        for (float time = 0; isIn && time < m_autoAnimateOutTimeoutSeconds; time += CurveSteps.Step(!m_useUnscaledTime))
        {
            yield return null;
        }
        if (isIn && m_autoAnimateOutTimeoutSeconds > 0)
        {
            m_animation = null;                                             // this one: it ends by itself
            AnimateOut();
        }
    }

    private void Arrive(bool isIn)
    {
        (CurrentState, m_normalisedInOutProgress) = isIn ? (AnimState.In, 1) : (AnimState.Out, 0);
        Show(m_normalisedInOutProgress * Length);
        (isIn ? m_onAnimateInComplete : m_onAnimateOutComplete).Invoke();
    }
}
