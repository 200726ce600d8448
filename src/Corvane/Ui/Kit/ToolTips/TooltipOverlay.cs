using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Explains an element of another page in a bubble beside it, and goes with the bubble. Asked for again, it goes on to the next element.</summary>
public class TooltipOverlay : GuiPageContent<TooltipOverlayParameters>
{
    private TooltipOverlayParameters? m_parameters;
    private ToolTipViewController? m_tooltipBubble;

    public override void OnEnter(GuiPageParameters? parameters)
    {
        if (parameters is TooltipOverlayParameters next)
        {
            OnShow(next);
        }
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        HideBubble();
        base.OnHide(parameters, reason);
    }

    protected sealed override void OnShow(TooltipOverlayParameters parameters)
    {
        HideBubble();
        Describe(parameters);
        m_parameters = parameters;
        m_parameters.IsShown = true;
        m_tooltipBubble = ToolTipFactory.Instance.OrNull()?.DeployToolTip(parameters.Bubble);
    }

    /// <summary>Says what only this page knows of the element.</summary>
    protected virtual void Describe(TooltipOverlayParameters parameters) { }

    protected override void Update()
    {
        if (m_tooltipBubble == null)
        {
            ParentPage.Close();
        }
    }

    private void HideBubble()
    {
        m_tooltipBubble.OrNull()?.Dismiss();
        m_tooltipBubble = null;
        m_parameters?.IsShown = false;
    }
}
