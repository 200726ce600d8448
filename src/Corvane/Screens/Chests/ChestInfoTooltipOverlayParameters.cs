using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <param name="bubble">The element, with a header that tells when the box comes, and how the tool tip goes.</param>
/// <param name="typeOfChest">The box.</param>
public sealed class ChestInfoTooltipOverlayParameters(ToolTipParameters bubble, ChestType typeOfChest) : TooltipOverlayParameters(bubble)
{
    public ChestType TypeOfChest => typeOfChest;
}
