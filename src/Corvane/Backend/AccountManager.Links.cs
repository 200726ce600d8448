using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Platform;
using Protocol;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend;

/// <summary>Which devices lead to the player. One question at a time, and only while the player is logged in.</summary>
public sealed partial class AccountManager
{
    /// <summary>The kinds of device accounts that lead to the player.</summary>
    public IReadOnlySet<DeviceAccountTypes> DeviceAccounts => m_deviceAccounts;

    /// <summary>The platform's account of this device leads to the player.</summary>
    public bool IsCurrentDeviceAccountRegistered => m_deviceAccounts.Contains(QXDeviceAccount.AccountType);

    /// <summary>The player could save the progress with the platform's account, and was never asked to.</summary>
    public bool ShouldAskUserToSave => !IsCurrentDeviceAccountRegistered && !m_saveDialogShown;

    /// <summary>Takes note that the player was asked to save the progress; it is asked once.</summary>
    public void NoteSaveDialogShown()
    {
        m_saveDialogShown = true;
        QXPropertyStore.SaveImmediate();
    }

    /// <summary>Asks for a code by which another device joins this account. The callback gets it with its end, unless there was none.</summary>
    /// <returns>Whether it was asked for; otherwise the callback never comes.</returns>
    public bool RequestLinkCode(Action<bool, string?, DateTime> callback) => Ask(
        AccountManagerStatus.LinkCodeRequest,
        Endpoints.AccountLinkCode,
        new LinkCodeRequest { AccountId = AccountId },
        result => callback(result?.LinkCodeResult is not null, result?.LinkCodeResult?.Code, StateChange.ToTime(result?.LinkCodeResult?.Expiry ?? 0)));

    /// <summary>Joins this device to the account that issued a code. When the callback says that it worked, the next login is the other player's.</summary>
    /// <returns>Whether it was asked for; otherwise the callback never comes.</returns>
    public bool RequestSubmitLinkCode(string linkCode, Action<bool> callback) => Ask(
        AccountManagerStatus.LinkCodeSubmit,
        Endpoints.AccountLink,
        new LinkAccountRequest { Identity = GetIdentity(asDeviceAccount: true), LinkCode = linkCode },
        result =>
        {
            if (result?.LinkAccountResult is not null)
            {
                // the player who was here before would claim the device again
                m_gameId = "";
                QXPropertyStore.SaveImmediate();
            }
            callback(result?.LinkAccountResult is not null);
        });

    /// <summary>
    /// Ties the platform's account to the player. The callback hears whether the server answered, whether the player has another such account, and whether
    /// the account leads to somebody else.
    /// </summary>
    public void RequestRegisterDeviceAccount(Action<bool, bool, bool> callback)
    {
        var request = new RegisterDeviceAccountRequest { DeviceAccountId = QXDeviceAccount.AccountId, DeviceAccountType = QXDeviceAccount.AccountType };
        if (!Ask(AccountManagerStatus.RegisteringDeviceAccount, Endpoints.AccountRegisterDeviceAccount, request, result => OnRegistered(result?.RegisterDeviceAccountResult, callback)))
        {
            callback(false, false, false);
        }
    }

    private void OnRegistered(RegisterDeviceAccountResult? result, Action<bool, bool, bool> callback)
    {
        if (result is { AccountConflict: false, ExternalAccountConflict: false } && m_deviceAccounts.Add(QXDeviceAccount.AccountType))
        {
            m_previousLoginDeviceAccountId = QXDeviceAccount.AccountId;
            QXPropertyStore.SaveImmediate();
        }
        callback(result is not null, result?.AccountConflict == true, result?.ExternalAccountConflict == true);
    }

    /// <summary>
    /// Asks the server beside the queue, so that whatever comes of it concerns nobody but who asked. The callback gets null for everything but an answer.
    /// </summary>
    private bool Ask(AccountManagerStatus meanwhile, Endpoints endpoint, EncodableMessage request, Action<Result?> callback)
    {
        if (Status != AccountManagerStatus.LoggedIn)
        {
            return false;
        }
        Status = meanwhile;
        if (EndpointManager.TryGetEndPoint(endpoint, out Uri? uri))
        {
            RESTClient.Send<Result>(new Request(uri, request.encode(), RESTClient.AccessToken, Endpoint: endpoint), Answer);
        }
        else
        {
            Answer(null);
        }
        return true;

        void Answer(Result? result)
        {
            callback(result);
            if (Status == meanwhile)
            {
                Status = AccountManagerStatus.LoggedIn;
            }
        }
    }
}
