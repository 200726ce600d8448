using System.Globalization;
using ClientDataApi;

namespace Protocol;

/// <summary>
/// Which names players can have: letters and length as the definitions say. Game and server ask the same, and the game also asks before it shows what somebody
/// else is called, so that no name can hold marks that change how a text looks.
/// </summary>
public sealed class NameRules(GlobalSettings settings)
{
    private readonly (char First, char Last)[] m_letters = ReadRanges(settings.PlayerNameValidChars);

    public int ShortestLength => settings.PlayerNameMinimumLength;

    public int LongestLength { get; } = settings.PlayerNameMaximumLength > 0 ? settings.PlayerNameMaximumLength : int.MaxValue;

    /// <summary>As long as nobody has said which ones are allowed, all letters and numbers are.</summary>
    public bool Allows(char letter) => m_letters.Length == 0
        ? char.IsLetterOrDigit(letter) || letter == ' '
        : Array.Exists(m_letters, range => letter >= range.First && letter <= range.Last);

    /// <summary>Whether a player can take this name.</summary>
    public bool Fits(string name) => name.Length >= ShortestLength && Clean(name) == name;

    /// <summary>What is allowed of a name, or null when nothing is left of it.</summary>
    public string? Clean(string? name)
    {
        if (name is null)
        {
            return null;
        }
        string allowed = name.All(Allows) ? name : string.Concat(name.Where(Allows));
        allowed = allowed.Trim(' ');
        allowed = allowed.Length > LongestLength ? allowed[..LongestLength].TrimEnd(' ') : allowed;
        return allowed.Length > 0 ? allowed : null;
    }

    /// <summary>Reads hexadecimal codes and ranges, such as "20,41-5A". What is none allows nothing.</summary>
    private static (char First, char Last)[] ReadRanges(string? codes) =>
    [
        .. (codes ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(range => range.Split('-')).Select(ends => (CodeOf(ends[0], char.MaxValue), CodeOf(ends[^1], '\0'))),
    ];

    private static char CodeOf(string hexadecimal, char otherwise) =>
        ushort.TryParse(hexadecimal, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out ushort code) ? (char)code : otherwise;
}
