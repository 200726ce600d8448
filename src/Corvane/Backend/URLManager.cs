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

    /// <summary>The address of the gatekeeper; null for a game that has no server.</summary>
    public static Uri? GatekeeperURL { get; set; }

    /// <summary>Asks. The callback comes exactly once.</summary>
    public static void RequestEntryFromGatekeeper(Action<ConnectionSettings> callback)
    {
        if (GatekeeperURL is not { } gatekeeper)
        {
            callback(new ConnectionSettings(RequestBehaviour.Status.ConnectionFailure));
            return;
        }
        byte[] question = JsonSerializer.SerializeToUtf8Bytes(new { clientVersion = MasterManifest.VersionNumber, buildCode = MasterManifest.BuildCode, project = ProjectID });
        RESTClient.Send(new Request(gatekeeper, question) { ContentType = Request.Json }, (status, data) => callback(DecodeResponse(status, data)));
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
