using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>What follows the player's answer. Without a way to refuse, only agreeing leads on.</summary>
public sealed class ConsentDialogParameters(Action onConsentGiven, Action? onConsentNotGiven) : GuiPageParameters
{
    public Action OnConsentGiven => onConsentGiven;

    public Action? OnConsentNotGiven => onConsentNotGiven;
}
