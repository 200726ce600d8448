using Tarvo.Enums;

namespace Corvane.Platform;

/// <summary>Who is signed in on this device. Nobody is, unless the program was started for a player.</summary>
public static class QXDeviceAccount
{
    /// <summary>By which the servers know the player; empty when nobody is signed in.</summary>
    public static string AccountId { get; private set; } = "";

    /// <summary>The player's name; empty when there is none.</summary>
    public static string AccountNickname { get; private set; } = "";

    public static DeviceAccountTypes AccountType => DeviceAccountTypes.IOSGameCenter;

    /// <summary>What the account is called.</summary>
    public static Strings AccountTypeName => Strings.LABEL_SETTINGS_GAMECENTER;

    public static PurchasePlatforms PurchasePlatform => PurchasePlatforms.Apple;

    public static bool IsSignedIn => AccountId.Length > 0;

    /// <summary>The platform says that the player is a child; a desktop does not say such things.</summary>
    public static bool IsUnderage => false;

    /// <summary>Takes the player for whom the program runs.</summary>
    public static void SignIn(string accountId, string nickname) => (AccountId, AccountNickname) = (accountId, nickname);

    public static void SignOut() => SignIn("", "");

    /// <summary>Asks the platform to let go of the player, which only whoever started the program can do.</summary>
    public static void RequestLogout(Action<DeviceAccountError> callback) => callback(DeviceAccountError.ExternalLogoutRequired);

    /// <summary>Tells the player what to do about an error; NONE where there is nothing to do.</summary>
    public static Strings GetErrorLabel(DeviceAccountError error) => error switch
    {
        DeviceAccountError.ExternalLoginRequired => Strings.LABEL_GAME_CENTER_EXTERNAL_LOGIN,
        DeviceAccountError.ExternalLogoutRequired => Strings.LABEL_GAME_CENTER_EXTERNAL_LOGOUT,
        _ => Strings.NONE,
    };
}
