using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The row of gifts of which the next one is shown.</summary>
public sealed class GiveawayDialogParameters(FreeGiftType gift) : GuiPageParameters
{
    public FreeGiftType Gift => gift;
}
