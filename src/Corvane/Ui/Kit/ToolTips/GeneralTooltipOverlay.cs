namespace Corvane.Ui.Kit;

/// <summary>Says any text beside an element.</summary>
public sealed class GeneralTooltipOverlay : TooltipOverlay
{
    protected override void Describe(TooltipOverlayParameters parameters) => parameters.Bubble.BakedMessageString = (parameters as GeneralTooltipOverlayParameters)?.Text ?? "";
}
