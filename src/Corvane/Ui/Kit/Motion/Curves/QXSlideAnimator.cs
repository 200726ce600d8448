using System.Collections;
using Corvane.Ui.Framework;
using static Corvane.Ui.Kit.AnchorSlide;

namespace Corvane.Ui.Kit;

/// <summary>Slides a panel into its parent and out again by moving its anchors. Turned round half-way, it goes back the way it came.</summary>
public sealed class QXSlideAnimator : Component
{
    private readonly bool m_slideInOnAwake = true;
    private readonly bool m_startSlidOffOnEnable = true;
    private readonly SlideType m_slideType;
    private readonly SlideDirection m_slideOnDirection;
    private readonly SlideState m_initialState;
    private readonly float m_timeForAnimation = 0.5f;
    private readonly EngineEvent m_onSlideOnStart = new();
    private readonly EngineEvent m_onSlideOnComplete = new();
    private readonly EngineEvent m_onSlideOffStart = new();
    private readonly EngineEvent m_onSlideOffComplete = new();
    private readonly EngineEvent m_onEnableInFromPosition = new();
    private readonly EngineEvent m_onEnableInToPosition = new();

    /// <summary>Where the edge that trails on the way in has its anchor, outside and inside; then the leading edge.</summary>
    private readonly float? m_clampedAnchorFrom;
    private readonly float? m_clampedAnchorTo;
    private readonly float? m_stretchAnchorFrom;
    private readonly float? m_stretchAnchorTo;
    private AnchorSlide m_way = null!;

    private float m_delayBeforeAnimating;
    private float m_normalisedAnimationProgress;
    private Routine? m_animation;
    private Routine? m_waitRoutine;

    public enum SlideState { NONE, SlidOff, SlidingOff, SlidOn, SlidingOn }

    public SlideState CurrentState { get; set; }

    public bool IsSlidOn => CurrentState == SlideState.SlidOn;

    public EngineEvent OnSlideOnComplete => m_onSlideOnComplete;

    public EngineEvent OnSlideOffComplete => m_onSlideOffComplete;

    public void SlideOn() => Slide(isOn: true);

    public void SlideOff() => Slide(isOn: false);

    /// <summary>Lets a slide under way come to its end, and slides off then.</summary>
    public void SlideOffAfterAnimation()
    {
        StopRoutine(m_waitRoutine);
        m_waitRoutine = StartRoutine(SlideOffLater());
    }

    public void ForceFromPosition() => Force(SlideState.SlidOff);

    public void ForceToPosition() => Force(SlideState.SlidOn);

    /// <summary>Sets the seconds that pass before the panel moves.</summary>
    public void SetDelay(float seconds) => m_delayBeforeAnimating = seconds;

    /// <summary>Takes the place where the panel is now as the one to slide to, and comes from just outside of the parent.</summary>
    public void SetAnchorTargetsFromConstants() => m_way = AnchorSlide.To((RectTransform)Transform, m_slideOnDirection);

    protected override void Awake()
    {
        CurrentState = m_initialState;
        m_way = new AnchorSlide(m_slideOnDirection, (m_clampedAnchorFrom, m_clampedAnchorTo), (m_stretchAnchorFrom, m_stretchAnchorTo));
    }

    protected override void OnEnable()
    {
        if (m_startSlidOffOnEnable)
        {
            ForceFromPosition();
        }
        (m_startSlidOffOnEnable ? m_onEnableInFromPosition : m_onEnableInToPosition).Invoke();
        if (m_slideInOnAwake)
        {
            SlideOn();
        }
    }

    /// <summary>A panel that was on its way is where it wanted to be.</summary>
    protected override void OnDisable()
    {
        StopRoutine(m_waitRoutine);
        StopRoutine(m_animation);
        if (CurrentState is SlideState.SlidingOn or SlideState.SlidingOff)
        {
            Force(CurrentState == SlideState.SlidingOn ? SlideState.SlidOn : SlideState.SlidOff);
        }
    }

    private void Slide(bool isOn)
    {
        if (!SceneObject.ActiveInHierarchy)
        {
            return;
        }
        (SlideState there, SlideState onWay) = isOn ? (SlideState.SlidOn, SlideState.SlidingOn) : (SlideState.SlidOff, SlideState.SlidingOff);
        if (CurrentState == onWay)
        {
            return;
        }
        StopRoutine(m_animation);                                           // also one that still waits to take the panel away from there
        if (CurrentState != there)
        {
            m_animation = StartRoutine(Move(isOn));
        }
    }

    private void Force(SlideState state)
    {
        StopRoutine(m_animation);
        (CurrentState, m_normalisedAnimationProgress) = (state, 0);
        Show(state == SlideState.SlidOn ? 1 : 0);
    }

    private IEnumerator Move(bool isOn)
    {
        yield return QXUIEffectManager.WaitOnInstance();
        if (CurrentState is SlideState.SlidingOn or SlideState.SlidingOff)
        {
            m_normalisedAnimationProgress = 1 - m_normalisedAnimationProgress;
        }
        else
        {
            yield return RoutineUtils.WaitForRealSeconds(m_delayBeforeAnimating);
        }
        CurrentState = isOn ? SlideState.SlidingOn : SlideState.SlidingOff;
        (isOn ? m_onSlideOnStart : m_onSlideOffStart).Invoke();
        QXUIEffectManager style = QXUIEffectManager.Instance!;
        AnimationCurve curve = m_slideType == SlideType.Simple ? style.ClampedSlideCurve : style.UnclampedSlideCurve;
        do
        {
            m_normalisedAnimationProgress += Time.UnscaledDelta / m_timeForAnimation;
            Show(curve.Evaluate(isOn ? m_normalisedAnimationProgress : curve.LastTime - m_normalisedAnimationProgress));
            yield return null;
        }
        while (m_normalisedAnimationProgress < 1);
        (CurrentState, m_normalisedAnimationProgress) = (isOn ? SlideState.SlidOn : SlideState.SlidOff, 0);
        (isOn ? m_onSlideOnComplete : m_onSlideOffComplete).Invoke();
    }

    private IEnumerator SlideOffLater()
    {
        while (m_animation is { IsDone: false })
        {
            yield return null;
        }
        SlideOff();
    }

    private void Show(float share) => m_way.Show((RectTransform)Transform, m_slideType, share);
}
