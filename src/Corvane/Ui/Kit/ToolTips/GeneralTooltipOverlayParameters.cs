namespace Corvane.Ui.Kit;

/// <param name="bubble">The element, and how the tool tip goes.</param>
/// <param name="text">What is said about it, written out.</param>
public sealed class GeneralTooltipOverlayParameters(ToolTipParameters bubble, string text) : TooltipOverlayParameters(bubble)
{
    public string Text => text;
}
