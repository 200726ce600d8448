using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;
using Server.Accounts;

namespace Server;

/// <summary>What the game sends elsewhere than to its servers, or asks there: at home this server keeps and answers it, for programs of its own machine alone.</summary>
internal sealed class SideDoor(string folder)
{
    private const string PicturePath = "/games/";
    private const int MostEvents = 50;

    /// <summary>Games take an answer that is no longer for a failure, but a catalogue may tell of a single game.</summary>
    private const int LongestFailure = 1024;

    /// <summary>A game that did not hear the answer sends its events once more.</summary>
    private readonly LineFile m_events = new(Path.Combine(folder, "analytics.jsonl"), isEachOnce: true);

    private readonly LineFile m_attribution = new(Path.Combine(folder, "attribution.jsonl"));

    /// <summary>Answers a request that is for this door; false for any other.</summary>
    public async Task<bool> Answer(HttpContext context)
    {
        string path = context.Request.Path;
        if (path is not ("/receiver" or "/attribution" or "/info") && !path.StartsWith(PicturePath, StringComparison.Ordinal))
        {
            return false;
        }
        if (!Gate.IsFromHere(context))
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
        }
        else if (path is "/receiver" or "/attribution")
        {
            await Keep(path, context.Request);
            await context.Response.WriteAsJsonAsync(new { });
        }
        else
        {
            await Send(path == "/info" ? "info.json" : path[PicturePath.Length..], context.Response);
        }
        return true;
    }

    /// <summary>Deletes what tells of a player: lines with the player's number, which also begins the names of changes to the account, and all else that happened in the same sessions.</summary>
    public void Forget(Account account)
    {
        string[] names = [$"\"{account.Id}\"", $"\"{account.Id:x}."];
        string?[] sessions = [account.State.Analytics?.SessionId, .. m_events.Find(names).Select(SessionOf)];
        m_attribution.Remove(names);
        m_events.Remove([.. names, .. sessions.Distinct().Where(session => !string.IsNullOrEmpty(session)).Select(session => $"\"{session}\"")]);
    }

    /// <summary>The session in which an event happened; null if the line does not tell, as one that a crash has cut off.</summary>
    private static string? SessionOf(string line)
    {
        try
        {
            return JsonNode.Parse(line) is JsonObject one && one["session"] is JsonObject session ? session["session_id"]?.ToString() : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>What makes no sense is dropped without a word: whoever sent it would only send it again.</summary>
    private async Task Keep(string path, HttpRequest request)
    {
        try
        {
            JsonNode? sent = await JsonNode.ParseAsync(request.Body);
            if (path == "/attribution" && sent is JsonObject)
            {
                m_attribution.Add([sent.ToJsonString()]);
            }
            else if (path == "/receiver" && sent is JsonArray events)
            {
                m_events.Add(events.OfType<JsonObject>().Take(MostEvents).Select(one => one.ToJsonString()));
            }
        }
        catch (JsonException)
        {
            // see above
        }
    }

    /// <summary>Sends a file of the catalogue of other games, if one was put into the server's folder. The one beside the program is made up, to try it with.</summary>
    private async Task Send(string name, HttpResponse response)
    {
        string catalogue = Path.Combine(folder, "other_games");
        if (Directory.Exists(catalogue) && Directory.GetFiles(catalogue).FirstOrDefault(file => Path.GetFileName(file) == name) is { } file)
        {
            bool isAnswer = name.EndsWith(".json", StringComparison.Ordinal);
            response.ContentType = isAnswer ? "application/json" : "application/octet-stream";
            await response.SendFileAsync(file);
            if (isAnswer)
            {
                await response.WriteAsync(new string(' ', LongestFailure));
            }
        }
        else
        {
            response.StatusCode = StatusCodes.Status404NotFound;
        }
    }
}
