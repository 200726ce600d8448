using Microsoft.AspNetCore.Http;
using Protocol;
using Protocol.Generator;
using Server.Accounts;
using Server.Boards;
using Server.Faults;
using Server.Races;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Server;

/// <summary>Takes the calls of games, finds out whose they are, and has the rules answer them one after the other.</summary>
internal sealed class FrontDoor(GameServer server)
{
    private const string GatekeeperPath = "/gatekeeper", TimePath = "/system/serverTime";

    /// <summary>The status that the game takes for a token that is no longer good.</summary>
    private const int TokenExpired = 440;

    public async Task Answer(HttpContext context)
    {
        server.LastCall = DateTime.UtcNow;
        string path = context.Request.Path;
        server.Tell(path);
        Fault? fault = server.Faults.Take(path);
        if (fault?.What == Fault.Kind.Refused)
        {
            context.Abort();
            return;
        }
        if (fault?.What == Fault.Kind.Status)
        {
            context.Response.StatusCode = (int)fault.Amount;
            return;
        }
        try
        {
            byte[] body = await Read(context.Request);
            if (path == GatekeeperPath)
            {
                await Hold(context, fault);
                await context.Response.WriteAsJsonAsync(Admit(context.Request, fault));
            }
            else
            {
                await Deliver(context, fault, path switch
                {
                    TimePath => new ServerTimeResult { ServerTime = server.Clock.Now }.encode(),
                    GameServer.LoginPath => (await Login(context, body, fault)).encode(),
                    BoardDesk.Path => server.Accounts.FindByToken(context.Request.Headers.Authorization) is { } player ? BoardDesk.Show(server, player, context.Request.Query) : null,
                    _ => await Play(path, context.Request, body, fault) is { } result ? result.encode() : null,
                });
            }
        }
        catch (BadHttpRequestException mistake)
        {
            context.Response.StatusCode = mistake.StatusCode;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Console.Error.WriteLine($"{path} failed: {failure}");
            context.Response.StatusCode = StatusCodes.Status500InternalServerError;
        }
    }

    private object Admit(HttpRequest request, Fault? fault) => fault?.What switch
    {
        Fault.Kind.OldVersion => new { code = (int)ErrorCodes.VersionOutOfDate },
        Fault.Kind.Maintenance => new { code = (int)ErrorCodes.MaintainenceMode },
        Fault.Kind.Error => new { code = (int)fault.Code },
        Fault.Kind.Damaged => new { code = 0, server = fault.Part },
        _ => new { code = 0, environment = GameServer.Environment, server = Gate.AddressOf(request, "http"), home = server.Word },
    };

    private async Task<Result> Login(HttpContext context, byte[] body, Fault? fault)
    {
        LoginRequest request = RuleTable.Decode<LoginRequest>(body);
        if (Refusal(fault) is { } refusal)
        {
            return refusal;
        }
        if (fault?.What == Fault.Kind.Ban)
        {
            return LoginRules.Ban();
        }
        using (await server.LoginTurn.Take())
        {
            if (fault?.What == Fault.Kind.Conflict)
            {
                await LoginRules.MakeConflict(server, request);
            }
            return Damage(await Guard(() => LoginRules.Login(server, request, context.Connection.RemoteIpAddress), Severity.Error), fault);
        }
    }

    /// <summary>The answer to a player's call; null if the server does not know the token.</summary>
    private async Task<Result?> Play(string path, HttpRequest request, byte[] body, Fault? fault)
    {
        if (RuleTable.Find(path) is null && AccountRules.Find(path) is null)
        {
            // without an answer the game would take the whole server for lost
            return server.Game.Definitions.Endpoints!.Any(one => one!.Path == path) ? Refuse(ErrorCodes.Unknown, Severity.Info) : throw new BadHttpRequestException("No such call", StatusCodes.Status404NotFound);
        }
        if (server.Accounts.FindByToken(request.Headers.Authorization) is not { } account)
        {
            return null;
        }
        account.LastCall = server.Clock.Now;
        if (Refusal(fault) is { } refusal)
        {
            return refusal;
        }
        Result result = await Guard(() => Apply(path, account, body));
        if (fault?.What == Fault.Kind.Twice && account.LastSeen is { } old)
        {
            result.StateUpdates = [old, .. result.StateUpdates ?? []];
        }
        result.StartRaceResult?.Host = result.StartRaceResult.Host is null ? null : Gate.AddressOf(request, "ws") + RaceHost.Path;
        result.RedirectionUri = fault?.What == Fault.Kind.Redirect ? server.Url.Replace("127.0.0.1", "localhost") : null;
        return Damage(result, fault);
    }

    /// <summary>Fills a field of the answer with noise, if that is the fault.</summary>
    private static Result Damage(Result result, Fault? fault)
    {
        if (fault?.What == Fault.Kind.Damaged)
        {
            object owner = result.LoginResult is { } login && typeof(LoginResult).GetProperty(fault.Part) is not null ? login : result;
            owner.GetType().GetProperty(fault.Part)!.SetValue(owner, Enumerable.Repeat((byte)0xFF, 12).ToArray());
        }
        return result;
    }

    /// <summary>Has the rule answer that the path leads to, when it is the account's turn.</summary>
    private async Task<Result> Apply(string path, Account account, byte[] body)
    {
        if (AccountRules.Find(path) is { } accountRule)
        {
            using (await server.LoginTurn.Take())
            {
                return await accountRule(server, account, body);
            }
        }
        using (await account.Turn.Take())
        {
            var call = new Call(server, account);
            try
            {
                TimeRules.CatchUp(call);
                Result result = RuleTable.Find(path)!(call, body);
                Call.Require(!call.IsBinding || server.Accounts.SaveOrUndo(account), ErrorCodes.ServerBusy);
                return result;
            }
            finally
            {
                server.Accounts.Save(account);
            }
        }
    }

    /// <summary>What the rules do not allow is no more than a failure to the game, which goes on. Only who is not let in has to read why.</summary>
    private static async Task<Result> Guard(Func<Task<Result>> work, Severity severity = Severity.Info)
    {
        try
        {
            return await work();
        }
        catch (RuleBrokenException refusal)
        {
            return Refuse(refusal.Code, severity);
        }
    }

    private static Result? Refusal(Fault? fault) => fault?.What switch
    {
        Fault.Kind.OldVersion => Refuse(ErrorCodes.PlayerMaintenanceOverUpgraded, Severity.Fatal),
        Fault.Kind.Maintenance => Refuse(ErrorCodes.MaintainenceMode, Severity.Fatal),
        Fault.Kind.Error => Refuse(fault.Code, fault.Severity),
        _ => null,
    };

    /// <summary>What a game hears whose player has logged in on another device.</summary>
    private static Result Leave() => new()
    {
        Error = new QXError { ErrorCode = ErrorCodes.AccessTokenInvalid, Severity = Severity.Error, LocalisationId = (Strings)Hashes.OfMember("TITLE_PLAYS_ELSEWHERE"), DebugMessage = "The player has logged in on another device" },
    };

    private static Result Refuse(ErrorCodes code, Severity severity) => new() { Error = new QXError { ErrorCode = code, Severity = severity, DebugMessage = $"{code}" } };

    private static async Task<byte[]> Read(HttpRequest request)
    {
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body);
        return body.ToArray();
    }

    /// <summary>Lets the game wait for its answer, as long as it wants to, if that is the fault.</summary>
    private static Task Hold(HttpContext context, Fault? fault) => fault?.What switch
    {
        Fault.Kind.Late => Task.Delay(TimeSpan.FromSeconds(fault.Amount), context.RequestAborted),
        Fault.Kind.Silent => Task.Delay(Timeout.Infinite, context.RequestAborted),
        _ => Task.CompletedTask,
    };

    /// <summary>Sends the answer, as well as the fault allows.</summary>
    private async Task Deliver(HttpContext context, Fault? fault, byte[]? answer)
    {
        if (answer is null)
        {
            context.Response.StatusCode = TokenExpired;
            if (server.Accounts.HasMoved(context.Request.Headers.Authorization))
            {
                await context.Response.Body.WriteAsync(Leave().encode());
            }
            return;
        }
        await Hold(context, fault);
        answer = fault?.What == Fault.Kind.Garbled ? [.. Enumerable.Repeat((byte)0x03, Math.Max(16, answer.Length))] : answer;
        context.Response.ContentType = "application/octet-stream";
        context.Response.ContentLength = answer.Length;
        if (fault?.What == Fault.Kind.Cut)
        {
            await context.Response.Body.WriteAsync(answer.AsMemory(0, answer.Length / 2));
            await context.Response.Body.FlushAsync();
            context.Abort();
            return;
        }
        await context.Response.Body.WriteAsync(answer);
    }
}
