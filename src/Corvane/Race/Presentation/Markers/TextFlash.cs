using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Says something beside an element for a moment.</summary>
public sealed class TextFlash : Component
{
    private readonly RectTransform m_target = null!;
    private readonly Strings m_message;
    private readonly ToolTipParameters.Placements m_textPosition;

    public void ShowText() => OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.tooltip_fade_away, new TooltipOverlayParameters(new ToolTipParameters
    {
        Target = m_target,
        BakedMessageString = StringTable.GetString(m_message),
        Placement = m_textPosition,
        DismissalType = ToolTipParameters.DismissalTypes.HideAfterDelay,
    }));

    /// <summary>It is no longer true.</summary>
    public void HideText() => OverlaySystem.Instance.HidePage(OverlayPageIdentifier.tooltip_fade_away);
}
