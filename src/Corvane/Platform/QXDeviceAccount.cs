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

    public static PurchasePlatforms PurchasePlatform => PurchasePlatforms.Apple;

    public static bool IsSignedIn => AccountId.Length > 0;

    /// <summary>The platform says that the player is a child; a desktop does not say such things.</summary>
    public static bool IsUnderage => false;

    /// <summary>Takes the player for whom the program runs.</summary>
    public static void SignIn(string accountId, string nickname) => (AccountId, AccountNickname) = (accountId, nickname);

    public static void SignOut() => SignIn("", "");
}
