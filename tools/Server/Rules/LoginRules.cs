using System.Net;
using Microsoft.AspNetCore.Http;
using Protocol;
using Protocol.Generator;
using Server.Accounts;
using Server.Game;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Finds out who is asking, or makes a new player, and hands over all that the game needs.</summary>
internal static class LoginRules
{
    /// <summary>Answers a login. There must not be another one at the same time.</summary>
    /// <param name="server">Where somebody logs in.</param>
    /// <param name="request">Who that is.</param>
    /// <param name="from">The address from which the request came.</param>
    public static async Task<Result> Login(GameServer server, LoginRequest request, IPAddress? from)
    {
        DeviceAccount? device = DeviceAccount.Of(request.Identity);
        Account? byDevice = server.Accounts.FindByDevice(device), byGame = server.Accounts.FindByGameId(request.Identity?.GameId);
        Account? account = byDevice ?? byGame;
        if (byDevice is not null && byGame is not null && byDevice != byGame)
        {
            if (string.IsNullOrEmpty(request.ResolveGameIdConflict))
            {
                return Conflict(byDevice, byGame);
            }
            account = Call.Require(new[] { byDevice, byGame }.FirstOrDefault(one => $"{one.Id}" == request.ResolveGameIdConflict), ErrorCodes.AccountConflictResolutionInvalidId);
        }
        bool isNew = account is null;
        if (isNew && !string.IsNullOrEmpty(request.Identity?.GameId) && server.Accounts.HasLost)
        {
            return Refuse();
        }
        Call.Require(!isNew || server.Gate.LetsBegin(from), ErrorCodes.ServerBusy);
        account ??= NewPlayer.Create(server);
        if (device is not null)
        {
            await server.Accounts.Tie(device, account);
        }
        using (await account.Turn.Take())
        {
            Result welcome = Welcome(server, account, isNew, request);
            if (!server.Accounts.Save(account) && isNew)
            {
                server.Accounts.Delete(account);
                throw new BadHttpRequestException("Nothing can be kept", StatusCodes.Status503ServiceUnavailable);
            }
            return welcome;
        }
    }

    /// <summary>Lets a device that leads to one player lead to a second one, too, unless the player has just chosen.</summary>
    public static async Task MakeConflict(GameServer server, LoginRequest request)
    {
        DeviceAccount? device = DeviceAccount.Of(request.Identity);
        if (string.IsNullOrEmpty(request.ResolveGameIdConflict) && server.Accounts.FindByDevice(device) is { } player && player == server.Accounts.FindByGameId(request.Identity?.GameId))
        {
            await server.Accounts.Tie(device!, NewPlayer.Create(server));
        }
    }

    public static Result Ban() => new() { LoginResult = new LoginResult { Ban = new PlayerBan { Banned = true, IsPermanentBan = true } } };

    /// <summary>A device that has played here comes for an account that cannot be read. A new one would hide that there is something to mend.</summary>
    private static Result Refuse() => new()
    {
        Error = new QXError { ErrorCode = ErrorCodes.PlayerNotFound, Severity = Severity.Fatal, LocalisationId = (Strings)Hashes.OfMember("TITLE_PROGRESS_DAMAGED"), DebugMessage = "The account is damaged and lies aside" },
    };

    /// <summary>Two players claim this device; theirs is the choice.</summary>
    private static Result Conflict(Account byDevice, Account byGame) => new()
    {
        LoginResult = new LoginResult { Conflict = true, ConflictStates = [UpdateRules.Snapshot(byDevice.CopySettledState()), UpdateRules.Snapshot(byGame.CopySettledState())] },
    };

    private static Result Welcome(GameServer server, Account account, bool isNew, LoginRequest request)
    {
        var call = new Call(server, account);
        account.LastCall = call.Now;
        PlayerState state = account.State;
        (state.PreviousLoginTime, state.LastLoginTime) = (state.LastLoginTime, call.Now);
        TimeRules.CatchUp(call);
        EventRules.Forget(call);
        PlayerState snapshot = state.Copy();
        snapshot.NewAccount = isNew;
        byte[] texts = server.Game.Texts(request.Language), schedules = EventCalendarRules.Schedules(call);
        byte[] definitions = request.RaceServerApiHash == RaceVersion.WithoutVariants ? server.Game.DefinitionsWithoutVariants : server.Game.DefinitionBytes;
        int textChecksum = ContentChecksum.Of(texts), definitionChecksum = ContentChecksum.Of(definitions);
        return new Result
        {
            LoginResult = new LoginResult
            {
                State = snapshot,
                AccessToken = AccountStore.MakeToken(account),
                GameId = server.Accounts.FindByGameId(request.Identity?.GameId) == account ? null : AccountStore.MakeGameId(account),
                AccountCreated = account.Created,
                DeviceAccountTypes = [.. account.DeviceAccounts.Select(one => one.Type).Distinct()],
                ClientSettingsGroups = [],
                EventSchedules = schedules,
                EventSchedulesCRC = ContentChecksum.Of(schedules),
                ServerEnvironmentName = GameServer.Environment,
                GameDefinitions = request.GameDefinitionsCrc == definitionChecksum ? null : definitions,
                GameDefinitionsCrc = definitionChecksum,
                LocalisationData = request.LocalisationDataCrc == textChecksum ? null : texts,
                LocalisationDataCrc = textChecksum,
            },
            SeasonSchedules = SeasonRules.Schedules(call),
            NotificationSettingsResult = SettingsRules.Notifications(call),
        };
    }
}
