using System.Globalization;
using Protocol.Generator;

namespace Protocol;

/// <summary>How game and server name one round of a board, each by itself.</summary>
public static class BoardRounds
{
    /// <summary>The number of a round. Both times are universal ones, exact to the seventh digit of the second.</summary>
    public static int NumberOf(string board, int type, string? group, DateTime start, DateTime next) =>
        Hashes.OfMember(string.Join('|', board, type.ToString(CultureInfo.InvariantCulture), group, Write(start), Write(next)));

    private static string Write(DateTime time) => time.ToUniversalTime().ToString("O", CultureInfo.InvariantCulture);
}
