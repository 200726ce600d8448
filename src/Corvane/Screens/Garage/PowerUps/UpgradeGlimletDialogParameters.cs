using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The power-up whose levels are shown.</summary>
public sealed class UpgradeGlimletDialogParameters(Glimlet glimlet) : GuiPageParameters
{
    public Glimlet Glimlet => glimlet;
}
