using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The power-up that is on its way from a level to the next one, and who wants to know when the player has seen it.</summary>
public sealed class UpgradeGlimletCompleteOverlayParameters(Glimlet glimlet, int previousLevel, Action onClosed) : GuiPageParameters
{
    public Glimlet Glimlet => glimlet;

    public int PreviousLevel => previousLevel;

    public Action OnClosed => onClosed;
}
