using System.Text.Json;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Platform.Leaderboards;
using Tarvo.Enums;

namespace Corvane.Backend;

/// <summary>The boards that the state server keeps, since a desktop has no platform that does.</summary>
public sealed class HomeLeaderboard : GameCenterLeaderboard
{
    private const float Patience = 10;

    private static readonly JsonSerializerOptions s_options = new(JsonSerializerDefaults.Web);

    public override bool IsAvailable => !RESTClient.IsOffline && AccountManager.Instance.OrNull() is { IsPlaying: true };

    public override void Load(string id, bool isPrevious, LeaderboardPlayerScope scope, int entries, Action<bool, LeaderboardStanding?> callback)
    {
        string path = $"/board?id={Uri.EscapeDataString(id)}&round={(isPrevious ? "previous" : "present")}&who={(scope == LeaderboardPlayerScope.FriendsOnly ? "friends" : "all")}&count={entries}";
        if (!IsAvailable || EndpointManager.AddressOf(path) is not { } address)
        {
            callback(false, null);
            return;
        }
        RESTClient.Send(new Request(address, null, RESTClient.AccessToken, Patience) { AnswerType = Request.Json }, (status, data) =>
        {
            LeaderboardStanding? standing = null;
            bool isRead = status == RequestBehaviour.Status.Success && data is not null && TryRead(data, entries, out standing);
            callback(isRead, standing);
        });
    }

    /// <summary>An answer without a board is one, too: there is no such round.</summary>
    private static bool TryRead(byte[] data, int most, out LeaderboardStanding? standing)
    {
        standing = null;
        try
        {
            if (JsonSerializer.Deserialize<Answer>(data, s_options) is not { } answer)
            {
                return false;
            }
            if (answer.Id is { } id)
            {
                var round = new Leaderboard(id, answer.Title ?? "", (LeaderboardType)answer.Type, answer.Group ?? "", answer.Start, answer.Next, answer.Seconds);
                standing = new LeaderboardStanding(round, Read(answer.Own), [.. (answer.Entries ?? []).Take(most).Select(Read).OfType<LeaderboardEntry>()], answer.Total);
            }
            return true;
        }
        catch (Exception damage) when (damage is JsonException or ArgumentException or FormatException)
        {
            QXOutput.LogError($"A board cannot be read: {damage.Message}");
            return false;
        }
    }

    private static LeaderboardEntry? Read(Entry? entry) => entry is null ? null : new LeaderboardEntry(
        $"{entry.Player}", GlobalSettingsManager.Names.Clean(entry.Name) ?? "", Enum.TryParse(entry.Driver, out Characters driver) && Enum.IsDefined(driver) ? driver : 0, entry.Rank, entry.Score);

    private sealed record Answer(string? Id, string? Title, int Type, string? Group, DateTime Start, DateTime Next, double Seconds, long Total, Entry? Own, IReadOnlyList<Entry?>? Entries);

    private sealed record Entry(long Rank, long Score, long Player, string? Name, string? Driver);
}
