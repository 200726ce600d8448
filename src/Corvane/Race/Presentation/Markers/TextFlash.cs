using Corvane.Localisation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Says something beside an element for a moment.</summary>
public sealed class TextFlash : Component
{
    private readonly RectTransform m_target = null!;
    private readonly Strings m_message;
    private readonly ToolTipParameters.Placements m_textPosition;
    private ToolTipViewController? m_shown;

    public void ShowText() => m_shown = ToolTipFactory.Instance.OrNull()?.DeployToolTip(new ToolTipParameters
    {
        Target = m_target,
        BakedMessageString = StringTable.GetString(m_message),
        Placement = m_textPosition,
        DismissalType = ToolTipParameters.DismissalTypes.HideAfterDelay,
    });

    /// <summary>It is no longer true.</summary>
    public void HideText()
    {
        m_shown.OrNull()?.Dismiss();
        m_shown = null;
    }
}
