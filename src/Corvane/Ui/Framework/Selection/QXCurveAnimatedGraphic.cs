using System.Collections;
using Corvane.Input;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>
/// A control that can be pressed, and moves on curves while that happens. A press that comes too soon after another one, on whatever
/// control, is refused, so that two quick clicks do not press what the first one has brought under the pointer.
/// </summary>
public class QXCurveAnimatedGraphic : QXSelectable, IPointerClickHandler, ISubmitHandler
{
    /// <summary>How long a control stays down that is pressed by a key.</summary>
    private const float SubmitSeconds = 0.06f;

    private static double s_cooldownEnds;

    private readonly List<ButtonStatusEffects> m_buttonStatusEffects = [];
    private readonly QXCurveAnimatedGraphicCurveCollection? m_curveCollection;
    private readonly Transform? m_targetTransform;
    private readonly bool m_hasPressCooldown = true;
    private readonly float m_cooldownTimeInSeconds = 0.15f;
    private readonly bool m_allowMultiTouchClickthrough;
    private readonly VibrationType m_hapticOnPress;
    private readonly VibrationType m_hapticOnRelease;
    private readonly VibrationType m_hapticOnDisabled = VibrationType.ImpactLight;
    private readonly VibrationType m_hapticOnHighlight;
    private Vector3 m_restScale;
    private Vector3 m_restPosition;
    private Routine? m_animatingRoutine;
    private bool m_isShaking;
    private SelectionState m_shownState;

    /// <summary>Asked before each press, if there is one; what it refuses is as if it had never come.</summary>
    public Func<bool>? TakesPresses { get; set; }

    private Transform Target => m_targetTransform.OrNull() ?? Transform;

    /// <summary>Lets the next press through, however soon it comes.</summary>
    public static void CancelGlobalInputCooldown() => s_cooldownEnds = 0;

    /// <summary>Presses the control and tells whether it took the press.</summary>
    public virtual bool Press()
    {
        if (TakesPresses?.Invoke() == false)
        {
            return false;
        }
        if (IsActiveAndEnabled && IsInteractable && !m_isShaking && Time.UnscaledNow >= s_cooldownEnds)
        {
            s_cooldownEnds = m_hasPressCooldown ? Time.UnscaledNow + m_cooldownTimeInSeconds : s_cooldownEnds;
            return true;
        }
        if (IsActiveAndEnabled && GroupsAllowInteraction && !(m_isShaking && Interactable))
        {
            Shake();
        }
        return false;
    }

    /// <summary>In the menus only the first finger presses. Where none is open the player races, and that finger may hold the wheel.</summary>
    public void OnPointerClick(PointerEventData eventData)
    {
        bool takesAnyFinger = m_allowMultiTouchClickthrough || MenuSystem.Instance.Empty;
        if ((takesAnyFinger || eventData.PointerId is 0 or PointerInputModule.MouseLeftId) && IsMeant(eventData.PressPosition))
        {
            Press();
        }
    }

    /// <summary>A pointer that slides off a control leaves the selection there, also on one that keys are kept away from.</summary>
    public void OnSubmit(BaseEventData eventData)
    {
        if (NeverSelectable || !IsMeant(place: null))
        {
            return;
        }
        QXSelectableController.Instance.OrNull()?.TrackRecentlySubmittedSelectable(this);
        if (Press() && IsActiveAndEnabled && IsInteractable)
        {
            StartRoutine(GiveWay());
        }
    }

    /// <summary>Lets something on the control change with its state, from now on.</summary>
    internal void RegisterButtonStatusEffector(ButtonStatusEffects effects)
    {
        m_buttonStatusEffects.Add(effects);
        effects.Show(CurrentSelectionState);
    }

    protected override void Awake()
    {
        base.Awake();
        m_restScale = Target.LocalScale;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Rest();
        m_buttonStatusEffects.ForEach(static effects => effects.Rest());
    }

    protected override void DoStateTransition(SelectionState state, bool instant)
    {
        base.DoStateTransition(state, instant);
        ShowState(state, instant);
    }

    private bool IsMeant(Vector2? place) => QXSelectableController.Instance.OrNull()?.IsMeant(this, place) != false;

    private void ShowState(SelectionState state, bool instant = false)
    {
        (SelectionState before, m_shownState) = (m_shownState, state);
        foreach (ButtonStatusEffects effects in m_buttonStatusEffects)
        {
            effects.Show(state);
        }
        if (!instant && !m_isShaking)
        {
            if (state == SelectionState.Pressed || before == SelectionState.Pressed)
            {
                Tell(state == SelectionState.Pressed ? UIEventType.OnPress : UIEventType.OnRelease);
            }
            VibrationManager.Vibrate(state == SelectionState.Pressed ? m_hapticOnPress : before == SelectionState.Pressed ? m_hapticOnRelease : state == SelectionState.Highlighted ? m_hapticOnHighlight : VibrationType.None);
            Move(before, state);
        }
    }

    private void Move(SelectionState before, SelectionState state)
    {
        if (m_curveCollection.OrNull() is not { } curves)
        {
            return;
        }
        if (state == SelectionState.Pressed)
        {
            Play(Scale(curves.OnPressed));
        }
        else if (before == SelectionState.Pressed)
        {
            Play(Scale(curves.OnReleased));
        }
        else if (curves.AnimatesHighlight)
        {
            Rest();
            if (state == SelectionState.Highlighted)
            {
                Play(Scale(curves.OnHighlighted));
            }
        }
    }

    /// <summary>Looks pressed for a moment: a key that goes down is all that a control hears of it.</summary>
    private IEnumerator GiveWay()
    {
        ShowState(SelectionState.Pressed);
        yield return new WaitForRealSeconds(SubmitSeconds);
        ShowState(CurrentSelectionState);
    }

    private void Shake()
    {
        Tell(UIEventType.OnDisabled);
        VibrationManager.Vibrate(m_hapticOnDisabled);
        if (m_curveCollection.OrNull() is { } curves)
        {
            Rest();
            (m_isShaking, m_restPosition) = (true, Target.LocalPosition);
            Play(Shake(curves.OnDisabled, curves.OnDisabledAnimDirection));
        }
    }

    private void Play(IEnumerator steps)
    {
        StopRoutine(m_animatingRoutine);
        m_animatingRoutine = StartRoutine(steps);
    }

    private void Rest()
    {
        StopRoutine(m_animatingRoutine);
        Target.LocalScale = m_restScale;
        if (m_isShaking)
        {
            (Target.LocalPosition, m_isShaking) = (m_restPosition, false);
        }
    }

    private IEnumerator Scale((QXCurve? X, QXCurve? Y) curves) =>
        Follow(curves, 1, share => Target.LocalScale = m_restScale * new Vector3(share, 1));

    private IEnumerator Shake((QXCurve? X, QXCurve? Y) curves, Vector2 way)
    {
        yield return Follow(curves, 0, share => Target.LocalPosition = m_restPosition + new Vector3(share * way, 0));
        Rest();
    }

    /// <summary>Runs along two curves, also while the game is paused; one that is missing stays at a value.</summary>
    private static IEnumerator Follow((QXCurve? X, QXCurve? Y) curves, float otherwise, Action<Vector2> apply)
    {
        float end = Math.Max(curves.X.OrNull()?.EndTime ?? 0, curves.Y.OrNull()?.EndTime ?? 0);
        for (float time = 0; time < end;)
        {
            time += Time.UnscaledDelta;
            apply(new Vector2(curves.X.OrNull()?.SampleAtTime(time) ?? otherwise, curves.Y.OrNull()?.SampleAtTime(time) ?? otherwise));
            yield return null;
        }
    }
}
