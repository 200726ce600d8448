using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Platform;
using Corvane.Platform.Metrics;
using StateServerApi;
using PlayerState = Corvane.Backend.Player.PlayerState;

namespace Corvane.Backend;

/// <summary>What a login brings, and what this device keeps of it.</summary>
public sealed partial class AccountManager
{
    private const string KeyGameID = "gameid";
    private const string KeyConflictID = "conflictid";
    private const string KeySaveDialogShown = "saveDialogShown";
    private const string KeyPreviousLoginDeviceAccountId = "previousLoginDeviceAccountId";

    private long m_accountId;

    /// <summary>By which the server finds the player who played here last; empty for none.</summary>
    private string m_gameId = "";

    private string m_previousLoginDeviceAccountId = "";

    /// <summary>Between whom the player has chosen after a conflict; empty if that never happened.</summary>
    private string m_conflictId = "";

    private bool m_saveDialogShown;

    /// <summary>What news the player wants outside the game, as the login told it.</summary>
    public NotificationSettingsResult? NotificationSettings { get; private set; }

    /// <summary>
    /// The player has chosen between the account that was played here last and the one of the platform's account. From then on the device finds the
    /// player by the game's own id alone, or the servers would ask again at each start.
    /// </summary>
    public bool ConflictProcessed => m_conflictId.Length > 0 && m_conflictId == CreateConflictId();

    protected override void Awake()
    {
        base.Awake();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        OfflineChoices.Initialise();
    }

    protected override void OnDestroy()
    {
        OfflineChoices.Shutdown();
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
    }

    /// <summary>
    /// Lets the player who was here last in by what this device keeps. All requests wait until the next login. False for somebody else, or who has never been
    /// logged in.
    /// </summary>
    public bool TryEnterAsKept()
    {
        if (m_gameId.Length == 0 || m_previousLoginDeviceAccountId != QXDeviceAccount.AccountId || PlayerStateFile.Load() is not { AccountId: not InvalidAccountId } state)
        {
            return false;
        }
        RESTQueue.Hold();
        DataManager.InitialiseDataFromLoginResult(DataManager.KeptLogin());
        DataManager.InitialiseClientSettingsGroups([]);
        (m_accountId, m_isIn, Status) = (state.AccountId, true, AccountManagerStatus.Waiting);
        PlayerStateManager.Instance!.TakeKeptState(state);
        OnLoggedIn?.Invoke();
        return true;
    }

    private Identity GetIdentity(bool asDeviceAccount)
    {
        bool isSignedIn = asDeviceAccount && QXDeviceAccount.IsLoggedIn;
        // Somebody else who signs in on this device does not become the player who was here before.
        bool isOther = isSignedIn && m_previousLoginDeviceAccountId.Length > 0 && m_previousLoginDeviceAccountId != QXDeviceAccount.AccountId;
        return new Identity
        {
            GameId = isOther || m_gameId.Length == 0 ? null : m_gameId,
            DeviceAccountId = isSignedIn ? QXDeviceAccount.AccountId : null,
            DeviceAccountType = isSignedIn ? QXDeviceAccount.AccountType : 0,
        };
    }

    private void OnLoginAnswer(RequestBehaviour.Status _, Result? result)
    {
        if (Status != AccountManagerStatus.LoggingIn)
        {
            // The connection is lost, and the player knows.
            return;
        }
        LoginResult login = result?.LoginResult ?? new LoginResult();
        NotificationSettings = result?.NotificationSettingsResult;
        bool isNew = false;
        if (result?.LoginResult is not null && !TryTakeData(login, result.SeasonSchedules, out isNew))
        {
            return;
        }
        if (login.Conflict)
        {
            Status = AccountManagerStatus.ConflictResolution;
            OnConflict?.Invoke(new PlayerState(login.ConflictStates?.ElementAtOrDefault(0) ?? new()), new PlayerState(login.ConflictStates?.ElementAtOrDefault(1) ?? new()));
        }
        else if (login.Ban is { Banned: true } ban)
        {
            Status = AccountManagerStatus.Banned;
            OnBanned?.Invoke(ban);
        }
        else if (login.State is null)
        {
            Fail("Login response did not contain expected data ('loginResult.state')");
        }
        else
        {
            Enter(login, login.State, isNew);
        }
    }

    /// <summary>
    /// Takes the definitions, texts, schedules and settings that a login brings, also one that lets nobody in: its texts may tell why. If one of them cannot be
    /// read there is no login, and what this device keeps stays as it was. Without a server they are this device's own, whose damage is told in another way.
    /// </summary>
    private bool TryTakeData(LoginResult login, byte[]? seasons, out bool isNew)
    {
        isNew = false;
        try
        {
            isNew = DataManager.InitialiseDataFromLoginResult(login);
            if (login.State is not null)
            {
                DataManager.InitialiseClientSettingsGroups(login.ClientSettingsGroups);
            }
            if (seasons is not null)
            {
                DataManager.UpdateSeasonSchedules(seasons, isLogin: true);
            }
            return true;
        }
        catch (Exception damage) when (!RESTClient.IsOffline)
        {
            Fail($"What the login brought cannot be read: {damage.Message}");
            return false;
        }
    }

    private void Fail(string reason)
    {
        QXOutput.LogError(reason);
        OnError(AccountManagerStatus.FailedError);
        OnLoginFailed?.Invoke();
    }

    private void Enter(LoginResult login, StateServerApi.PlayerState state, bool hasNewData)
    {
        RESTClient.AccessToken = login.AccessToken;
        bool isSaveDue = hasNewData || m_preLoginRequestStatus == AccountManagerStatus.ConflictResolution;
        bool isSame = m_isIn && state.AccountId == m_accountId && login.GameDefinitions is null;
        if (!RESTClient.IsOffline)
        {
            EndpointManager.Initialise(Url);
            isSaveDue |= (login.GameId ?? m_gameId) != m_gameId || m_previousLoginDeviceAccountId != QXDeviceAccount.AccountId;
            (m_gameId, m_previousLoginDeviceAccountId) = (login.GameId ?? m_gameId, QXDeviceAccount.AccountId);
            m_conflictId = m_preLoginRequestStatus == AccountManagerStatus.ConflictResolution ? CreateConflictId() : m_conflictId;
        }
        (m_accountId, NewAccount, ServerEnvironment) = (state.AccountId, state.NewAccount, login.ServerEnvironmentName ?? "");
        m_deviceAccounts.Clear();
        m_deviceAccounts.UnionWith(login.DeviceAccountTypes ?? []);
        Status = AccountManagerStatus.LoggedIn;
        QXCrashReport.Instance?.SetUserID(state.AccountId.ToString(CultureInfo.InvariantCulture));
        LastValidAccountIdString = IsAccountIdValid ? m_accountId.ToString(CultureInfo.InvariantCulture) : LastValidAccountIdString;
        RESTQueue.Hold();                                                   // what was chosen longer ago comes before what waits already
        PlayerStateManager.Instance!.RefreshFromAccountState(state);
        RESTQueue.Release();
        if (isSaveDue)
        {
            QXPropertyStore.SaveImmediate();
        }
        Action? next = isSame ? OnReturned : m_isIn ? OnReturnedAsAnother : OnLoggedIn;
        m_isIn = true;
        next?.Invoke();
        if (!RESTClient.IsOffline)
        {
            CountLogin();
        }
    }

    /// <summary>Comes after what a login sets off, so that it belongs to the session that it begins.</summary>
    private void CountLogin()
    {
        if (NewAccount)
        {
            MetricsCollector.Collect(new MetricsEvent.NewPlayer());
        }
        MetricsCollector.Collect(new MetricsEvent.PlayerLogin());
    }

    private string CreateConflictId() => QXDeviceAccount.IsLoggedIn ? m_gameId + QXDeviceAccount.AccountId : "";

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        (m_gameId, m_previousLoginDeviceAccountId) = (properties.AsString(KeyGameID), properties.AsString(KeyPreviousLoginDeviceAccountId));
        (m_conflictId, m_saveDialogShown) = (properties.AsString(KeyConflictID), properties.AsBool(KeySaveDialogShown));
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(KeyGameID, m_gameId);
        properties.AddProperty(KeyPreviousLoginDeviceAccountId, m_previousLoginDeviceAccountId);
        properties.AddProperty(KeyConflictID, m_conflictId);
        properties.AddProperty(KeySaveDialogShown, m_saveDialogShown);
    }
}
