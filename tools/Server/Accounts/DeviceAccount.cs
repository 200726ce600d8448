using StateServerApi;
using Tarvo.Enums;

namespace Server.Accounts;

/// <summary>An account of the device's platform by which a player is known.</summary>
public sealed record DeviceAccount(DeviceAccountTypes Type, string Id)
{
    /// <summary>The account that a game names; null if it names none.</summary>
    public static DeviceAccount? Of(DeviceAccountTypes type, string? id) => string.IsNullOrEmpty(id) ? null : new DeviceAccount(type, id);

    public static DeviceAccount? Of(Identity? identity) => identity is null ? null : Of(identity.DeviceAccountType, identity.DeviceAccountId);
}
