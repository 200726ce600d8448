using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Does something when it is clicked, or submitted by key or gamepad.</summary>
public class QXButton : QXCurveAnimatedGraphic
{
    private readonly QXAudioTypes m_onClickSfxId;
    private readonly QXAudioTypes m_onDisabledClickSfxId = QXAudioTypes.Unavailable;

    /// <summary>Whether a pointer that slides off the button lets go of it. Otherwise it holds it until it is lifted.</summary>
    private readonly bool m_pointerExitShouldTriggerButtonUp = true;
    private bool m_isHeld;

    public EngineEvent OnClick { get; } = new();

    /// <summary>Comes when the button is pressed while it is switched off, for instance to say why.</summary>
    public EngineEvent OnDisabledClick { get; } = new();

    /// <summary>Comes when a finger or the mouse begins to hold the button.</summary>
    public EngineEvent OnButtonDown { get; } = new();

    /// <summary>Comes when that ends, in whatever way.</summary>
    public EngineEvent OnButtonUp { get; } = new();

    /// <summary>Comes when the button goes while the selection or the pointer is on it.</summary>
    public EngineEvent OnDisabledSelected { get; } = new();

    public override bool Press()
    {
        if (base.Press())
        {
            Play(m_onClickSfxId);
            Tell(UIEventType.OnClick, OnClick);
            return true;
        }
        if (IsActiveAndEnabled && GroupsAllowInteraction && !Interactable)
        {
            Play(m_onDisabledClickSfxId);
            Tell(UIEventType.OnDisabledClick, OnDisabledClick);
        }
        return false;
    }

    public override void OnPointerExit(PointerEventData eventData)
    {
        if (m_isHeld)
        {
            Tell(UIEventType.OnButtonExit);
        }
        base.OnPointerExit(eventData);
    }

    public override void OnPointerUp(PointerEventData eventData)
    {
        base.OnPointerUp(eventData);
        Hold(false);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Hold(false);
        if (CurrentSelectionState == SelectionState.Highlighted)
        {
            Tell(UIEventType.OnDisabledSelected, OnDisabledSelected);
        }
    }

    protected override void DoStateTransition(SelectionState state, bool instant)
    {
        base.DoStateTransition(state, instant);
        if (state == SelectionState.Pressed || m_pointerExitShouldTriggerButtonUp || IsPointerInside || !IsPointerDown)
        {
            Hold(state == SelectionState.Pressed);
        }
    }

    private static void Play(QXAudioTypes cue) => QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(cue);

    private void Hold(bool isHeld)
    {
        if (isHeld != m_isHeld)
        {
            m_isHeld = isHeld;
            Tell(isHeld ? UIEventType.OnButtonDown : UIEventType.OnButtonUp, isHeld ? OnButtonDown : OnButtonUp);
        }
    }
}
