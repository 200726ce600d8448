/*
 * Toggle chooses between Deploy and Dismiss by whether m_deployedToolTip holds a tool tip. Deploy
 * gets one from the factory and keeps it, and Dismiss takes it away and forgets it. OnDisable
 * dismisses it at once, unless m_dismissOnDisable is off.
 */
namespace Corvane.Ui.Kit;

/// <summary>Explains the element that it is on: its button shows the tool tip, and takes it away again.</summary>
public sealed class ToggleToolTip : Component
{
    private readonly ToolTipParameters m_toolTipParameters = new();
    private readonly bool m_dismissOnDisable = true;
    private readonly EngineEvent m_onToolTipDismissed = new();
    private ToolTipViewController? m_deployedToolTip;

    public ToolTipParameters Parameters => m_toolTipParameters;

    public void Toggle()
    {
        if (m_deployedToolTip.OrNull() is null)
        {
            Deploy();
        }
        else
        {
            Dismiss();
        }
    }

    public void Deploy()
    {
        // Nothing happens while a tool tip is held, so there is one at a time, nor without a
        // factory; the next call then tries again.
        if (m_deployedToolTip.OrNull() is null && ToolTipFactory.Instance is { } factory)
        {
            // Without a target the tool tip belongs to this object. The choice is written into the
            // parameters, so it stays for later calls and shows through Parameters.
            m_toolTipParameters.Target = m_toolTipParameters.Target.OrNull() ?? (RectTransform)Transform;
            m_deployedToolTip = factory.DeployToolTip(m_toolTipParameters, m_onToolTipDismissed.Invoke);
        }
    }

    public void Dismiss(bool immediate = false)
    {
        m_deployedToolTip.OrNull()?.Dismiss(immediate);
        m_deployedToolTip = null;
    }

    public void Action_ToggleToolTip() => Toggle();

    public void Action_DeployToolTip() => Deploy();

    public void Action_DismissToolTip(bool immediate) => Dismiss(immediate);

    protected override void OnDisable()
    {
        if (m_dismissOnDisable)
        {
            Dismiss(immediate: true);
        }
    }
}
