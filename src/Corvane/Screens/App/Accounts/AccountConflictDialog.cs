/*
 * Shows two accounts next to each other and logs in with the one chosen. A choice closes this page
 * and puts a question; confirming it asks AccountManager for the login, while declining it, or a
 * login that does not get under way, opens the dialog again with the same parameters. The
 * callbacks carry these parameters along, because the field is emptied at the first choice.
 */
using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Lets the player choose which of two accounts to go on with. The choice is asked for twice, since the other one is not seen here again.</summary>
public sealed class AccountConflictDialog : GuiPageContent<AccountConflictDialogParameters>
{
    private readonly ViewAccount m_playerWithDeviceAccount = null!;
    private readonly ViewAccount m_playerWithoutDeviceAccount = null!;
    private AccountConflictDialogParameters? m_parameters;

    /// <summary>One of them has to be chosen.</summary>
    public override void OnBack() { }

    public void Action_SelectDeviceAccount() => OnAccountSelected(withDeviceAccount: true);

    public void Action_SelectAnonymousAccount() => OnAccountSelected(withDeviceAccount: false);

    protected override void OnShow(AccountConflictDialogParameters parameters)
    {
        m_parameters = parameters;
        // Only this account is given a nickname; the other one is shown by its account number, see
        // ViewAccount.
        m_playerWithDeviceAccount.Refresh(new ViewAccountParameters(parameters.PlayerStateWithDeviceAccount, QXDeviceAccount.AccountNickname));
        m_playerWithoutDeviceAccount.Refresh(new ViewAccountParameters(parameters.PlayerStateWithoutDeviceAccount));
    }

    private void OnAccountSelected(bool withDeviceAccount)
    {
        if (m_parameters is not { } choice)
        {
            return;
        }
        // Emptied before the page closes, so that a second press on either button ends at the
        // check above and no second question is put.
        m_parameters = null;
        ParentPage.Close();
        Dialogs.Ask(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString("TITLE_ARE_YOU_SURE"),
            m_informationLabel = StringTable.GetString(withDeviceAccount ? "BODY_ACCOUNT_CONFLCIT_DELETE_ANONYMOUS_ACCOUNT" : "BODY_ACCOUNT_CONFLCIT_KEEP_ANONYMOUS_ACCOUNT"),
            m_positiveButtonLabel = StringTable.GetString("BUTTON_OK"),
            m_negativeButtonLabel = StringTable.GetString("BUTTON_CANCEL"),
            m_closeButtonEnabled = false,
            m_confirmationCallback = () => LogIn(choice, withDeviceAccount),
            m_declineCallback = () => AskAgain(choice),
        });
    }

    private static void LogIn(AccountConflictDialogParameters choice, bool withDeviceAccount)
    {
        // The device's account is requested by its id, the other one only by saying that it is not
        // the device's.
        bool isUnderWay = withDeviceAccount
            ? AccountManager.Instance!.RequestLogin(choice.PlayerStateWithDeviceAccount.AccountId)
            : AccountManager.Instance!.RequestLogin(asDeviceAccount: false);
        if (!isUnderWay)
        {
            AskAgain(choice);
        }
    }

    private static void AskAgain(AccountConflictDialogParameters choice) => DialogSystem.Instance.ShowPage(DialogPageIdentifier.conflict_resolution, choice);
}
