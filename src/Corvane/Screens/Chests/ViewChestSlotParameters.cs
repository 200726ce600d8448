using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Which place for boxes is shown.</summary>
public sealed class ViewChestSlotParameters(ChestOrigin chestSlot) : ViewParameters
{
    public ChestOrigin ChestSlot { get; } = chestSlot;
}
