using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>What a tool tip explains.</summary>
/// <param name="bubble">The element, what is said about it, and how the tool tip goes.</param>
public class TooltipOverlayParameters(ToolTipParameters bubble) : GuiPageParameters
{
    public ToolTipParameters Bubble => bubble;

    /// <summary>Whether this is what the page shows at the moment.</summary>
    public bool IsShown { get; internal set; }
}
