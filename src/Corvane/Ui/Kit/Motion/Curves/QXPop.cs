using System.Collections;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Lets an element grow out of nothing when it comes and shrink again when it goes.</summary>
public class QXPop : Component
{
    private readonly Transform? m_targetedTransform;
    private readonly bool m_popOnEnable;
    private readonly float m_timeBeforeAutoUnpop;
    private readonly bool m_disableAfterUnpop;
    private readonly bool m_useUnscaledTime = true;
    private readonly EngineEvent m_onPopFinished = new();
    private readonly EngineEvent m_onUnpopFinished = new();
    private Routine? m_animation;
    private Routine? m_autoDisable;
    private Routine? m_waitOnAnimation;
    private bool m_forwards = true;
    private bool m_forceDisable;

    public bool IsAnimating => m_animation is { IsDone: false };

    public Transform TargetedTransform => m_targetedTransform.OrNull() ?? Transform;

    public EngineEvent OnPopFinished => m_onPopFinished;

    public EngineEvent OnUnpopFinished => m_onUnpopFinished;

    /// <summary>Shows the element. One that is coming or going already goes on with that.</summary>
    public void Pop()
    {
        SceneObject.SetActive(true);
        m_forwards = true;
        if (!IsAnimating && SceneObject.ActiveInHierarchy)
        {
            Animate();
        }
    }

    /// <summary>Lets the element shrink, whatever it is doing.</summary>
    public void UnPop() => BeginUnPop(false);

    /// <summary>The same; the element is switched off at the end, although it stays otherwise.</summary>
    public void ForceUnPop() => BeginUnPop(true);

    /// <summary>Lets the element finish what it is doing, and shrink then.</summary>
    public void WaitOnAnimationThenUnPop()
    {
        StopRoutine(m_waitOnAnimation);
        m_waitOnAnimation = StartRoutine(UnPopLater());
    }

    /// <summary>Jumps to the end of what was asked for last.</summary>
    public void ForceFinish()
    {
        if (SceneObject.ActiveInHierarchy && QXUIEffectManager.Instance is { } style)
        {
            StopRoutine(m_animation);
            Show(style.OnEnableBounceCurve.Evaluate(m_forwards ? style.OnEnableBounceCurve.LastTime : 0));
            Finish(m_forwards, m_disableAfterUnpop);
        }
    }

    public void Event_GameReloading() => StopRoutine(m_animation);

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest("GameReloading", this);
        if (m_popOnEnable)
        {
            Pop();
        }
        if (m_timeBeforeAutoUnpop > 0)
        {
            m_autoDisable = StartRoutine(UnPopAfter(m_timeBeforeAutoUnpop));
        }
    }

    protected override void OnDisable()
    {
        QXEventDispatch.UnregisterInterest("GameReloading", this);
        StopRoutine(m_animation);
        StopRoutine(m_autoDisable);
        StopRoutine(m_waitOnAnimation);
    }

    private void BeginUnPop(bool force)
    {
        m_forceDisable = force;
        if (SceneObject.ActiveInHierarchy)
        {
            StopRoutine(m_animation);
            m_forwards = false;
            Animate();
        }
    }

    private void Animate()
    {
        bool forwards = m_forwards;
        m_animation = StartRoutine(CurveSteps.Run(style => style.OnEnableBounceCurve, Show, () =>
        {
            m_animation = null;
            Finish(forwards, m_disableAfterUnpop || m_forceDisable);
        }, isBackwards: !forwards, isGameTime: !m_useUnscaledTime));
    }

    private void Show(float scale) => TargetedTransform.LocalScale = new Vector3(scale, scale, 1);

    private void Finish(bool forwards, bool disable)
    {
        (forwards ? m_onPopFinished : m_onUnpopFinished).Invoke();
        if (!forwards && disable)
        {
            SceneObject.SetActive(false);
        }
    }

    private IEnumerator UnPopAfter(float seconds)
    {
        for (float time = 0; time < seconds; time += CurveSteps.Step(isGameTime: !m_useUnscaledTime))
        {
            yield return null;
        }
        UnPop();
    }

    private IEnumerator UnPopLater()
    {
        while (IsAnimating)
        {
            yield return null;
        }
        UnPop();
    }
}
