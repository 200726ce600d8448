/*
 * Answers a request for one page of a board with JSON. Show finds the board and its round from the
 * query, has Standings rank the players, and cuts out the wanted places. An unknown board ends in
 * a 404, while a round that does not exist gives an empty object.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Microsoft.AspNetCore.Http;
using Server.Accounts;

namespace Server.Boards;

/// <summary>Shows boards to games, as a platform would.</summary>
internal static class BoardDesk
{
    public const string Path = "/board";

    /// <summary>
    /// Both the page size when none is asked for and the upper limit for one that is.
    /// </summary>
    private const int MostEntries = 100;

    /// <summary>
    /// Leaves out nulls, so a player without a place gets no own entry at all.
    /// </summary>
    private static readonly JsonSerializerOptions s_options = new(JsonSerializerDefaults.Web) { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    /// <summary>A board as a player sees it. One without such a round is an empty object.</summary>
    public static byte[] Show(GameServer server, Account player, IQueryCollection wish)
    {
        Board board = Board.Find(wish["id"]) ?? throw new BadHttpRequestException("No such board", StatusCodes.Status404NotFound);
        if (board.RoundAt(server, server.Clock.Now, before: wish["round"] == "previous" ? 1 : 0) is not { } round)
        {
            return "{}"u8.ToArray();
        }
        IReadOnlyList<Standing> standings = Standings.Of(server, round, isAmongFriends: wish["who"] == "friends");
        // Places count from 1, so a smaller start is raised to 1. With 250 standings, from 201
        // leaves 50 entries; from 300 gives -49, which is clamped to an empty page.
        int first = Math.Max(1, Read("from", 1)), own = standings.PlaceOf(player.Id);
        return JsonSerializer.SerializeToUtf8Bytes(new
        {
            board.Id,
            board.Title,
            round.Type,
            round.Group,
            round.UniqueId,
            Start = Write(round.Start),
            Next = Write(round.Next),
            Seconds = (round.Next - round.Start).TotalSeconds,
            Total = standings.Count,
            Own = own > 0 ? Describe(own) : null,
            Entries = Enumerable.Range(first, Math.Clamp(standings.Count - first + 1, 0, Math.Clamp(Read("count", MostEntries), 0, MostEntries))).Select(Describe),
        }, s_options);

        object Describe(int place)
        {
            Standing one = standings[place - 1];
            return new { Rank = place, one.Score, one.Player, one.Name, Driver = $"{one.Driver}" };
        }

        // A missing or unreadable number falls back to the default instead of failing the request.
        int Read(string name, int otherwise) => int.TryParse(wish[name], NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : otherwise;
    }

    private static string Write(DateTimeOffset time) => time.UtcDateTime.ToString("O", CultureInfo.InvariantCulture);
}
