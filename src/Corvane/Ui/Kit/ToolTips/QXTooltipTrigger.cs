using Corvane.Input.Navigation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Explains itself when it is pressed, for as long as it is held, or at the key for details. Others derive from it to say what only they know.</summary>
public class QXTooltipTrigger : QXCurveAnimatedGraphic, ITooltipToggleHandler
{
    private readonly bool m_showWhileHeld;
    private readonly QXAudioTypes m_buttonAudioType = QXAudioTypes.CardInfo;
    private readonly ToolTipParameters m_toolTipParameters = new();
    private readonly EngineEvent m_onPressed = new();

    /// <summary>What was opened last, and on which page.</summary>
    private (OverlayPageIdentifier Page, TooltipOverlayParameters Parameters)? m_opened;

    private bool IsShown => m_opened is { Parameters.IsShown: true };

    /// <summary>Tells whether it was a press that shows the tool tip.</summary>
    public override bool Press()
    {
        if (!base.Press())
        {
            return false;
        }
        m_onPressed.Invoke();
        if (!m_showWhileHeld)
        {
            ShowTooltip();
        }
        return !m_showWhileHeld;
    }

    public override void OnPointerDown(PointerEventData eventData)
    {
        base.OnPointerDown(eventData);
        if (m_showWhileHeld && IsInteractable)
        {
            ShowTooltip();
        }
    }

    public override void OnPointerUp(PointerEventData eventData)
    {
        base.OnPointerUp(eventData);
        if (m_showWhileHeld)
        {
            HideTooltip();
        }
    }

    /// <summary>The same key takes the tool tip away again.</summary>
    public void OnTooltipToggle(BaseEventData eventData)
    {
        if (IsShown)
        {
            HideTooltip();
        }
        else if (IsInteractable)
        {
            ShowTooltip();
        }
    }

    /// <summary>The key for details may have opened a page as well, over which the counters stay.</summary>
    public override void OnDeselect(BaseEventData eventData)
    {
        base.OnDeselect(eventData);
        if (m_showWhileHeld || m_toolTipParameters.DismissalType == ToolTipParameters.DismissalTypes.TapAnywhereToDismiss)
        {
            HideTooltip();
        }
    }

    public void HideTooltip()
    {
        if (IsShown)
        {
            OverlaySystem.Instance.HidePage(m_opened!.Value.Page);
        }
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        HideTooltip();
    }

    /// <summary>Opens the page that explains this element.</summary>
    /// <param name="bubble">The element, what is authored about it, and how the tool tip goes.</param>
    protected virtual void ShowTooltip(ToolTipParameters bubble) => Open(OverlayPageIdentifier.tooltip, new TooltipOverlayParameters(bubble));

    protected void Open(OverlayPageIdentifier page, TooltipOverlayParameters parameters)
    {
        m_opened = (page, parameters);
        OverlaySystem.Instance.ShowPage(page, parameters);
    }

    private void ShowTooltip()
    {
        m_toolTipParameters.DismissalType = m_showWhileHeld ? ToolTipParameters.DismissalTypes.Static : m_toolTipParameters.DismissalType;
        m_toolTipParameters.Target = m_toolTipParameters.Target.OrNull() ?? (RectTransform)Transform;
        ShowTooltip(m_toolTipParameters);
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(m_buttonAudioType);
    }
}
