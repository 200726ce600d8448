using System.Net;
using Protocol;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>A game as the server sees it: it logs in, sends requests and confirms the updates that it gets.</summary>
internal sealed class Visitor(GameServer server, string device) : IDisposable
{
    /// <summary>How long an answer may take. A server that does not answer at all is waited for once, not in each test.</summary>
    private static TimeSpan s_patience = TimeSpan.FromSeconds(20);

    private readonly HttpClient m_client = new() { BaseAddress = new Uri(server.Url), Timeout = s_patience };

    public string? GameId { get; set; }

    public string? Token { get; set; }

    public long AccountId { get; private set; }

    /// <summary>The player's state as the server has it now.</summary>
    public PlayerState State => Ask("/PlayerStateRefresh", new PlayerStateRefreshRequest()).Result.PlayerStateRefreshResult!.PlayerState!;

    /// <summary>A visitor who has logged in.</summary>
    public static async Task<Visitor> Enter(GameServer server, string device = "device")
    {
        var visitor = new Visitor(server, device);
        await visitor.Login();
        return visitor;
    }

    public async Task<LoginResult> Login(string? resolve = null)
    {
        Result result = await Ask("/accounts/login", new LoginRequest
        {
            Identity = new Identity { DeviceAccountType = DeviceAccountTypes.IOSGameCenter, DeviceAccountId = device, GameId = GameId },
            Language = Languages.EnglishUS,
            ResolveGameIdConflict = resolve,
        });
        LoginResult login = result.LoginResult!;
        (Token, GameId, AccountId) = (login.AccessToken ?? Token, login.GameId ?? GameId, login.State?.AccountId ?? 0);
        return login;
    }

    /// <summary>Sends a request and returns the answer; anything but HTTP 200 fails.</summary>
    public async Task<Result> Ask(string path, EncodableMessage request)
    {
        using HttpResponseMessage answer = await Post(path, request.encode());
        Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
        return Result.decode(await answer.Content.ReadAsByteArrayAsync());
    }

    /// <summary>Sends a request that the rules allow, and returns the update that it brings.</summary>
    public async Task<PlayerStateUpdate> Do(string path, EncodableMessage request, UpdateTypes type)
    {
        Result result = await Ask(path, request);
        Assert.Null(result.Error?.DebugMessage);
        await Confirm(result);
        return result.StateUpdates!.Last(update => update!.UpdateType == type)!;
    }

    /// <summary>Sends a request that the rules do not allow, and sees to it that nothing changes.</summary>
    public async Task Fail(string path, EncodableMessage request, ErrorCodes reason)
    {
        byte[] before = State.encode();
        Result result = await Ask(path, request);
        Assert.Equal((reason, Severity.Info), (result.Error!.ErrorCode, result.Error.Severity));
        Assert.Equal(before, State.encode());
    }

    public Task Confirm(Result result) => Ask("/PlayerAckUpdates", new AckUpdatesRequest { UpdateIds = [.. (result.StateUpdates ?? []).Select(update => update!.UpdateId)] });

    public async Task<HttpResponseMessage> Post(string path, byte[] body)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, path) { Content = new ByteArrayContent(body) };
        request.Headers.TryAddWithoutValidation("Authorization", Token);
        try
        {
            return await m_client.SendAsync(request, TestContext.Current.CancellationToken);
        }
        catch (TaskCanceledException silence) when (silence.InnerException is TimeoutException)
        {
            s_patience = TimeSpan.FromSeconds(1);
            throw;
        }
    }

    public void Dispose() => m_client.Dispose();
}
