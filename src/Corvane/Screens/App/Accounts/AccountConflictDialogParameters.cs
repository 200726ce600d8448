using Corvane.Backend.Player;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>The two players whom this device knows: the one of the platform's account, and the one who played here last.</summary>
public sealed class AccountConflictDialogParameters(PlayerState withDeviceAccount, PlayerState withoutDeviceAccount) : GuiPageParameters
{
    public PlayerState PlayerStateWithDeviceAccount => withDeviceAccount;

    public PlayerState PlayerStateWithoutDeviceAccount => withoutDeviceAccount;
}
