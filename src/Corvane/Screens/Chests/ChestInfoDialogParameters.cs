using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Whose box the dialog tells about.</summary>
public sealed class ChestInfoDialogParameters(ChestOrigin chestOrigin) : GuiPageParameters
{
    public ChestOrigin ChestOrigin { get; } = chestOrigin;
}
