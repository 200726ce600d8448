using Corvane.Backend.Requests;
using Corvane.Platform;
using Tarvo.Enums;

namespace Corvane.Backend;

/// <summary>Asks the gatekeeper which state server serves this game, and whether it does.</summary>
public static class URLManager
{
    /// <summary>Seconds.</summary>
    private const float LongestAnswer = 30;

    /// <summary>The address of the gatekeeper; null for a game that has no server.</summary>
    public static Uri? GatekeeperURL { get; set; }

    /// <summary>Finds the address where it can change, or starts a server there; it gives null when there is none to be had. Null for an address that stays.</summary>
    public static Func<Task<Uri?>>? FindGatekeeper { get; set; }

    /// <summary>The search that is under way.</summary>
    private static Task<Uri?>? s_search;

    /// <summary>The servers of which the gatekeeper told last; none until it names some.</summary>
    private static ServerInfo[] s_serverInfo = [];

    /// <summary>One server and its addresses, without slashes at their ends; null for those that it does not have.</summary>
    public sealed record ServerInfo(string? Name, string? GameURL, string? RaceURL, string? MetricsURL);

    public static IReadOnlyList<ServerInfo> Servers => s_serverInfo;

    /// <summary>There is a server, or can be.</summary>
    public static bool HasServer => GatekeeperURL is not null || FindGatekeeper is not null;

    /// <summary>The server is not the one that this game starts for itself, so that other devices can reach it, too.</summary>
    public static bool IsServerElsewhere => GatekeeperURL is not null && FindGatekeeper is null;

    /// <summary>Asks. The callback comes exactly once, with the answer or that there was none.</summary>
    public static void RequestEntryFromGatekeeper(Action<ConnectionSettings> callback)
    {
        if (FindGatekeeper is null)
        {
            Ask(callback);
            return;
        }
        Prepare();
        s_search!.ContinueWith(search => Dispatcher.AddTask(() =>
        {
            (GatekeeperURL, s_search) = (search.Result, null);
            Ask(callback);
        }), TaskScheduler.Default);
    }

    /// <summary>Begins to look for the server, which somebody is going to need soon.</summary>
    public static void Prepare() => s_search ??= FindGatekeeper is { } find ? Task.Run(() => Find(find)) : null;

    private static async Task<Uri?> Find(Func<Task<Uri?>> find)
    {
        try
        {
            return await find().ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            Log.Error($"The server cannot be started: {failure.Message}");
            return null;
        }
    }

    private static void Ask(Action<ConnectionSettings> callback)
    {
        if (GatekeeperURL is not { } gatekeeper)
        {
            callback(new ConnectionSettings(RequestBehaviour.Status.Dropped));
            return;
        }
        using JSONHashtable question = JSONHashtable.Create();
        question.Add("clientVersion", MasterManifest.VersionNumber);
        question.Add("buildCode", MasterManifest.BuildCode);
        question.Add("project", AppConstants.ProjectID);
        // also while this device answers everything else
        HTTPRequestBehaviour.Post<JSONHashtable>(gatekeeper, question, (status, answer) => callback(DecodeResponse(status, answer)), timeout: LongestAnswer);
    }

    /// <summary>Reads the answer. One that says neither yes nor no is a refusal.</summary>
    private static ConnectionSettings DecodeResponse(RequestBehaviour.Status status, JSONHashtable? answer)
    {
        if (status is not (RequestBehaviour.Status.Success or RequestBehaviour.Status.MalformedResponse))
        {
            return new ConnectionSettings(status);
        }
        if (answer?.TryGetInt("code", out int code) != true)
        {
            return new ConnectionSettings(RequestBehaviour.Status.Success, ErrorCodes.InvalidParameters);
        }
        if (code != 0)
        {
            return new ConnectionSettings(status, (ErrorCodes)code);
        }
        JSONHashtable? payload = answer.GetObject("payload");
        ServerInfo[]? servers = payload?.GetArray("servers")?.Select(static server => ReadServer(server as JSONHashtable)).ToArray();
        s_serverInfo = servers ?? s_serverInfo;
        string? server = servers is { Length: > 0 } ? servers[^1].GameURL : answer.GetString("server");
        return Uri.TryCreate(server, UriKind.Absolute, out Uri? address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps)
            ? new ConnectionSettings(status, 0, answer.GetString("environment"), server.TrimEnd('/'), payload?.GetString("analyticsGameId"), servers)
            : new ConnectionSettings(status, ErrorCodes.InvalidParameters);
    }

    private static ServerInfo ReadServer(JSONHashtable? server) =>
        new(server?.GetString("name"), server?.GetString("gs")?.TrimEnd('/'), server?.GetString("rs")?.TrimEnd('/'), server?.GetString("ms")?.TrimEnd('/'));
}
