using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>Who takes the badge that the player chooses.</summary>
public sealed class BadgeSelectionDialogParameters(Action<Sprite?> callback) : GuiPageParameters
{
    public Action<Sprite?> Callback => callback;
}
