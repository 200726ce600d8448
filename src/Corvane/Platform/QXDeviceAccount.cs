using Tarvo.Enums;

namespace Corvane.Platform;

/// <summary>The platform's account of this device. On a desktop nobody is signed in, unless the program was started for a player.</summary>
public static class QXDeviceAccount
{
    private static GameCenterLocalPlayer? s_player;
    private static string s_name = "";
    private static Action<string>? s_keepName;

    /// <summary>How a question to the platform's account ended.</summary>
    public enum ErrorTypes { UnhandledError, None, ExternalLoginRequired, ExternalLogoutRequired, LoginInProgress, LogoutInProgress, UnSupportedDeviceAccountType, FailedToAuthenticate }

    public static bool IsLoggedIn => s_player is not null;

    /// <summary>By which the servers know the player; empty when nobody is signed in.</summary>
    public static string AccountId => s_player?.GamePlayerID ?? "";

    /// <summary>The player's name, also of one who plays alone; empty when there is none.</summary>
    public static string AccountNickname => s_name;

    /// <summary>The player is a child: the platform says so, or the player.</summary>
    public static bool IsUnderage => s_player is { Underage: true } || HasToldChildsAge;

    /// <summary>The player has told an age at which others decide.</summary>
    public static bool HasToldChildsAge { get; set; }

    /// <summary>The platform does not let the player race against others.</summary>
    public static bool IsMultiplayerRestricted => s_player is { MultiplayerGamingRestricted: true };

    public static DeviceAccountTypes AccountType => DeviceAccountTypes.IOSGameCenter;

    /// <summary>What the account is called.</summary>
    public static Strings AccountTypeName => Strings.LABEL_SETTINGS_GAMECENTER;

    /// <summary>What it is good for to whom it leads already.</summary>
    public static Strings AccountConnectedDescription => Strings.BODY_SETTINGS_CONNECTED_APPLE;

    /// <summary>What it would be good for.</summary>
    public static Strings AccountConnectDescription => Strings.BODY_SETTINGS_CONNECT_APPLE;

    /// <summary>The name of the sprite that stands for the account.</summary>
    public static string Icon => "icon_online";

    /// <summary>Where the platform sells its games.</summary>
    public static Strings AppStoreName => Strings.LABEL_APP_STORE_IOS;

    public static PurchasePlatforms PurchasePlatform => PurchasePlatforms.Apple;

    /// <summary>Looks accounts up. Here only the one that is signed in is known.</summary>
    public static void GetUsersFromIDs(IReadOnlyList<string> ids, Action<IEnumerable<GameCenterLocalPlayer>> callback) =>
        callback(s_player is { } player && ids.Contains(player.GamePlayerID) ? [player] : []);

    /// <summary>Takes the player for whom the program runs.</summary>
    /// <param name="player">As the account describes the player.</param>
    /// <param name="keepName">Writes a new name into the account; without it the name cannot be changed here.</param>
    public static void SignIn(GameCenterLocalPlayer player, Action<string>? keepName = null) => (s_player, s_name, s_keepName) = (player, player.DisplayName, keepName);

    /// <summary>Nobody is signed in, and the player has a name all the same.</summary>
    public static void PlayAlone(string name, Action<string> keepName) => (s_player, s_name, s_keepName) = (null, name, keepName);

    /// <summary>Whether the account lets its name be changed from here.</summary>
    public static bool CanRename => s_keepName is not null;

    /// <summary>Gives the account another name, if it lets that be done from here.</summary>
    public static bool Rename(string name)
    {
        if (s_player is not null && s_keepName is null)
        {
            return false;
        }
        s_keepName?.Invoke(name);
        s_name = s_keepName is null ? "" : name;
        s_player = s_player is { } player ? player with { DisplayName = name } : null;
        return true;
    }

    public static void SignOut() => (s_player, s_name, s_keepName, HasToldChildsAge) = (null, "", null, false);

    /// <summary>Asks the platform to let go of the player, which only whoever started the program can do.</summary>
    public static void RequestLogout(Action<ErrorTypes> callback) => callback(ErrorTypes.ExternalLogoutRequired);

    /// <summary>Tells the player what to do about an error; NONE where there is nothing to do.</summary>
    public static Strings GetErrorLabel(ErrorTypes error) => error switch
    {
        ErrorTypes.ExternalLoginRequired => Strings.LABEL_GAME_CENTER_EXTERNAL_LOGIN,
        ErrorTypes.ExternalLogoutRequired => Strings.LABEL_GAME_CENTER_EXTERNAL_LOGOUT,
        _ => Strings.NONE,
    };
}
