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
    private Routine? m_autoDisable;
    private Routine? m_waitOnAnimation;
    private bool m_forwards = true;
    private bool m_forceDisable;

    /// <summary>Which way the element is on, how far in seconds, and in which frame it got there. That is no routine, since each would take new memory.</summary>
    private bool m_animatesForwards;
    private float m_time;
    private long m_lastStep;

    public bool IsAnimating { get; private set; }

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
            IsAnimating = false;
            Show(style.OnEnableBounceCurve.Evaluate(m_forwards ? style.OnEnableBounceCurve.LastTime : 0));
            Finish(m_forwards, m_disableAfterUnpop);
        }
    }

    public void Event_GameReloading() => IsAnimating = false;

    protected override void Awake() => QXEventDispatch.RegisterInterest(EventNames.GameReloading, this);

    protected override void OnEnable()
    {
        if (m_popOnEnable)
        {
            Pop();
        }
        if (m_timeBeforeAutoUnpop > 0)
        {
            m_autoDisable = StartRoutine(UnPopAfter(m_timeBeforeAutoUnpop));
        }
    }

    protected override void Update()
    {
        if (IsAnimating && m_lastStep < Time.FrameNumber)
        {
            Step();
        }
    }

    protected override void OnDisable()
    {
        IsAnimating = false;
        StopRoutine(m_autoDisable);
        StopRoutine(m_waitOnAnimation);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterInterest(EventNames.GameReloading, this);

    private void BeginUnPop(bool force)
    {
        m_forceDisable = force;
        if (SceneObject.ActiveInHierarchy)
        {
            m_forwards = false;
            Animate();
        }
    }

    private void Animate()
    {
        (IsAnimating, m_animatesForwards, m_time) = (true, m_forwards, 0);
        Step();
    }

    /// <summary>Shows the next place on the way, as soon as there is a style. The end is told a frame after the last place was shown.</summary>
    private void Step()
    {
        m_lastStep = Time.FrameNumber;
        if (QXUIEffectManager.Instance is not { OnEnableBounceCurve: var curve })
        {
            return;
        }
        if (m_time >= curve.LastTime)
        {
            IsAnimating = false;
            Finish(m_animatesForwards, m_disableAfterUnpop || m_forceDisable);
            return;
        }
        m_time = Math.Min(m_time + CurveSteps.Step(isGameTime: !m_useUnscaledTime), curve.LastTime);
        Show(curve.Evaluate(m_animatesForwards ? m_time : curve.LastTime - m_time));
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
