using System.Text.Json;
using System.Text.Json.Nodes;
using Corvane.Backend.Requests;
using Corvane.Platform;
using Tarvo.Enums;

namespace Corvane.Backend;

/// <summary>Asks the gatekeeper which state server serves this game, and whether it does.</summary>
public static class URLManager
{
    private const string ProjectID = "zkr";

    /// <summary>Seconds. Nothing has to be looked up for this answer.</summary>
    private const float LongestAnswer = 5;

    /// <summary>The address of the gatekeeper; null for a game that has no server.</summary>
    public static Uri? GatekeeperURL { get; set; }

    /// <summary>Finds the address where it can change, or starts a server there; it gives null when there is none to be had. Null for an address that stays.</summary>
    public static Func<Task<Uri?>>? FindGatekeeper { get; set; }

    /// <summary>The search that is under way.</summary>
    private static Task<Uri?>? s_search;

    /// <summary>There is a server, or can be.</summary>
    public static bool HasServer => GatekeeperURL is not null || FindGatekeeper is not null;

    /// <summary>The server is not the one that this game starts for itself, so that other devices can reach it, too.</summary>
    public static bool IsServerElsewhere => GatekeeperURL is not null && FindGatekeeper is null;

    /// <summary>Asks. The callback comes exactly once.</summary>
    /// <param name="callback">Takes the answer, or that there was none.</param>
    /// <param name="patience">Seconds after which an address says nothing any more.</param>
    public static void RequestEntryFromGatekeeper(Action<ConnectionSettings> callback, float patience = LongestAnswer)
    {
        if (FindGatekeeper is null)
        {
            Ask(callback, patience);
            return;
        }
        Prepare();
        s_search!.ContinueWith(search => Dispatcher.AddTask(() =>
        {
            (GatekeeperURL, s_search) = (search.Result, null);
            Ask(callback, patience);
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

    private static void Ask(Action<ConnectionSettings> callback, float patience)
    {
        if (GatekeeperURL is not { } gatekeeper)
        {
            callback(new ConnectionSettings(RequestBehaviour.Status.Dropped));
            return;
        }
        byte[] question = JsonSerializer.SerializeToUtf8Bytes(new { clientVersion = MasterManifest.VersionNumber, buildCode = MasterManifest.BuildCode, project = ProjectID });
        // also while this device answers everything else
        new HTTPRequestBehaviour().Send(new Request(gatekeeper, question, Timeout: patience) { ContentType = Request.Json }, (status, data) => callback(DecodeResponse(status, data)));
    }

    /// <summary>Reads the answer. One that says neither yes nor no is a refusal.</summary>
    internal static ConnectionSettings DecodeResponse(RequestBehaviour.Status status, byte[]? data)
    {
        if (status != RequestBehaviour.Status.Success || data is null)
        {
            return new ConnectionSettings(status);
        }
        try
        {
            JsonNode? answer = JsonNode.Parse(data);
            if (answer?["code"]?.GetValue<int>() is { } code and not 0)
            {
                return new ConnectionSettings(status, (ErrorCodes)code);
            }
            var payload = answer?["payload"] as JsonObject;
            string? server = payload?["servers"] is JsonArray { Count: > 0 } servers ? ReadText(servers[^1]?["gs"]) : ReadText(answer?["server"]);
            return answer?["code"] is null || !Uri.TryCreate(server, UriKind.Absolute, out Uri? address) || (address.Scheme != Uri.UriSchemeHttp && address.Scheme != Uri.UriSchemeHttps)
                ? new ConnectionSettings(status, ErrorCodes.InvalidParameters)
                : new ConnectionSettings(status, 0, ReadText(answer["environment"]), server!.TrimEnd('/'), ReadText(payload?["analyticsGameId"]));
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException or FormatException)
        {
            return new ConnectionSettings(status, ErrorCodes.InvalidParameters);
        }
    }

    /// <summary>What is no text says nothing.</summary>
    private static string? ReadText(JsonNode? node) => node is JsonValue value && value.TryGetValue(out string? text) ? text : null;
}
