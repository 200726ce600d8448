using Protocol;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>
/// Which device leads to which player. Unlike other rules these concern several accounts: they come one after the other, and take the turn of each
/// account only while they change it.
/// </summary>
internal static class AccountRules
{
    private static readonly Dictionary<string, Func<GameServer, Account, byte[], Task<Result>>> s_rules = new()
    {
        ["/AccountLink"] = Rule<LinkAccountRequest>(Link),
        ["/AccountRegisterDeviceAccount"] = Rule<RegisterDeviceAccountRequest>(RegisterDevice),
        ["/AccountDelete"] = Rule<DeleteAccountRequest>(Delete),
    };

    public static Func<GameServer, Account, byte[], Task<Result>>? Find(string path) => s_rules.GetValueOrDefault(path);

    /// <summary>Gives out a code by which another device joins the account.</summary>
    public static Result IssueLinkCode(Call call, LinkCodeRequest request)
    {
        Call.Require(request.AccountId == call.Account.Id, ErrorCodes.InvalidParameters);
        (string code, long end) = call.Server.LinkCodes.Issue(call.Account.Id, call.Game.Settings.AccountLinkCodeLength);
        return new Result { LinkCodeResult = new LinkCodeResult { Code = code, Expiry = end } };
    }

    private static Func<GameServer, Account, byte[], Task<Result>> Rule<T>(Func<GameServer, Account, T, Task<Result>> rule) where T : Message<T>, new() =>
        (server, account, body) => rule(server, account, RuleTable.Decode<T>(body));

    /// <summary>Lets the device lead to the account that gave out the code, from the next login on.</summary>
    private static async Task<Result> Link(GameServer server, Account account, LinkAccountRequest request)
    {
        DeviceAccount device = Call.Require(DeviceAccount.Of(request.Identity), ErrorCodes.AccountCantLinkNoDeviceAccount);
        Call.Require(IsFreeFor(server, account, device), ErrorCodes.AccountLinkAlreadyLinkedDeviceApple);
        Account target = Call.Require(server.Accounts.Find(server.LinkCodes.Redeem(request.LinkCode)), ErrorCodes.AccountLinkCodeNotFound);
        await server.Accounts.Tie(device, target);
        return new Result { LinkAccountResult = new LinkAccountResult { AccountId = target.Id } };
    }

    /// <summary>Ties a device to the player, unless one of them is tied to another already.</summary>
    private static async Task<Result> RegisterDevice(GameServer server, Account account, RegisterDeviceAccountRequest request)
    {
        DeviceAccount device = Call.Require(DeviceAccount.Of(request.DeviceAccountType, request.DeviceAccountId), ErrorCodes.AccountCantLinkNoDeviceAccount);
        var result = new RegisterDeviceAccountResult
        {
            AccountConflict = account.DeviceAccounts.Exists(one => one.Type == device.Type && one != device),
            ExternalAccountConflict = !IsFreeFor(server, account, device),
        };
        if (result is { AccountConflict: false, ExternalAccountConflict: false })
        {
            await server.Accounts.Tie(device, account);
        }
        return new Result { RegisterDeviceAccountResult = result };
    }

    private static async Task<Result> Delete(GameServer server, Account account, DeleteAccountRequest request)
    {
        using (await account.Turn.Take())
        {
            server.Accounts.Delete(account);
        }
        return new Result();
    }

    private static bool IsFreeFor(GameServer server, Account account, DeviceAccount device) => server.Accounts.FindByDevice(device) is not { } owner || owner == account;
}
