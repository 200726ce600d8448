using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Where the player goes on after a message that came in between.</summary>
public sealed class AccountLinkDialogParameters(AccountLinkState state, string linkCodeInput) : GuiPageParameters
{
    public AccountLinkState State => state;

    public string LinkCodeInput => linkCodeInput;
}
