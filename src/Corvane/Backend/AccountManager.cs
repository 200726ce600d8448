using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Platform;
using Protocol;
using StateServerApi;
using Tarvo.Enums;
using PlayerState = Corvane.Backend.Player.PlayerState;

namespace Corvane.Backend;

/// <summary>Logs the player in, and knows who it is to the servers.</summary>
public sealed partial class AccountManager : ComponentSingleton<AccountManager>
{
    /// <summary>Without an account.</summary>
    public const long InvalidAccountId = 0;

    private const float LoginTimeoutSeconds = 15;

    private readonly HashSet<DeviceAccountTypes> m_deviceAccounts = [];
    private AccountManagerStatus m_preLoginRequestStatus;

    /// <summary>The game was loaded for the player.</summary>
    private bool m_isIn;

    /// <summary>Comes when the player is logged in and the state is there.</summary>
    public event Action? OnLoggedIn;

    /// <summary>Comes when this device knows two players: the one of the platform's account, and the one who played here last. <see cref="RequestLogin"/> settles it.</summary>
    public event Action<PlayerState, PlayerState>? OnConflict;

    public event Action<PlayerBan>? OnBanned;

    /// <summary>Comes when the server's answer to the login makes no sense.</summary>
    public event Action? OnLoginFailed;

    /// <summary>Comes when a player who went on without the servers is known to them again, as the one who it was.</summary>
    public event Action? OnReturned;

    /// <summary>Comes when such a player turns out to be somebody else there, or the game to have other rules: it has to begin anew.</summary>
    public event Action? OnReturnedAsAnother;

    /// <summary><c>Waiting</c>: the player is in by what this device keeps, and the servers have yet to answer.</summary>
    public enum AccountManagerStatus { None, Started, LoggingIn, FailedError, FailedTimeout, ConflictResolution, LoggedIn, RegisteringDeviceAccount, LinkCodeRequest, LinkCodeSubmit, Stopped, Banned, Waiting }

    /// <summary>The account that is logged in; 0 for none.</summary>
    public static long AccountId => Instance.OrNull()?.m_accountId ?? InvalidAccountId;

    public static bool IsAccountIdValid => AccountId != InvalidAccountId;

    /// <summary>The account that was logged in last since the program started; empty for none.</summary>
    public static string LastValidAccountIdString { get; private set; } = "";

    public AccountManagerStatus Status { get; private set; } = AccountManagerStatus.Started;

    /// <summary>The login has made the account.</summary>
    public bool NewAccount { get; private set; }

    /// <summary>The name of the place where the server runs; empty before the login.</summary>
    public string ServerEnvironment { get; private set; } = "";

    /// <summary>The player is in, whatever else is being asked about the account.</summary>
    public bool IsPlaying => Status is AccountManagerStatus.LoggedIn or AccountManagerStatus.RegisteringDeviceAccount or AccountManagerStatus.LinkCodeRequest or AccountManagerStatus.LinkCodeSubmit;

    /// <summary>The address of the state server, without a slash at its end.</summary>
    internal string Url { get; set; } = "";

    /// <summary>Logs in: with the state server, or with what this device keeps. Refused while a login is under way or the player is in.</summary>
    /// <param name="resolutionAccountId">After a conflict, the account that the player chose of the two; 0 for the one that was played here last.</param>
    /// <param name="asDeviceAccount">As the one who is signed in on this device.</param>
    public bool RequestLogin(long resolutionAccountId = InvalidAccountId, bool asDeviceAccount = true)
    {
        if (Status is AccountManagerStatus.LoggingIn or AccountManagerStatus.LoggedIn or AccountManagerStatus.Stopped or AccountManagerStatus.Banned)
        {
            QXOutput.LogError($"Trying to log in when {Status}");
            return false;
        }
        (m_preLoginRequestStatus, Status) = (Status, AccountManagerStatus.LoggingIn);
        var login = new LoginRequest
        {
            Identity = GetIdentity(asDeviceAccount && !ConflictProcessed),
            ResolveGameIdConflict = resolutionAccountId == InvalidAccountId ? null : resolutionAccountId.ToString(CultureInfo.InvariantCulture),
            ClientDataApiHash = long.Parse(MasterManifest.ApiHashes.ClientDataApi, CultureInfo.InvariantCulture),
            RaceServerApiHash = RaceVersion.Current,
            StateServerApiHash = long.Parse(MasterManifest.ApiHashes.StateServerApi, CultureInfo.InvariantCulture),
            LocalisationDataCrc = DataManager.GetStoredLocalisationCRC(),
            GameDefinitionsCrc = DataManager.GetStoredGameDefinitionsCRC(),
            Language = Language.GetLanguage(),
            Platform = QXDeviceAccount.PurchasePlatform,
            ClientVersion = MasterManifest.VersionNumber,
        };
        var request = new Request(RESTClient.IsOffline ? EndpointManager.OfflineUrl : new Uri(Url + "/accounts/login"), login.encode(), Timeout: LoginTimeoutSeconds, Endpoint: Endpoints.AccountLogin);
        RESTClient.Send(request, RESTDispatch.CreateBinaryResponseHandler(OnLoginAnswer));
        return true;
    }

    /// <summary>Takes note that the connection is lost. Who is in stays in.</summary>
    internal void OnError(AccountManagerStatus status) => Status = m_isIn ? AccountManagerStatus.Waiting : status;
}
