using System.Globalization;

namespace Corvane.Backend;

/// <summary>When the game was built, as its content says.</summary>
public static class BuildTime
{
    public const string BuildTimeFilename = "buildTime.txt";

    private static readonly Lazy<string> s_text = new(Read);

    /// <summary>The time as it is written; empty when the file is missing.</summary>
    public static string BuildTimeString => s_text.Value;

    /// <summary>In Unix milliseconds; 0 when it is unknown.</summary>
    public static long BuildTimeMS => long.TryParse(BuildTimeString, CultureInfo.InvariantCulture, out long time) ? time : 0;

    private static string Read()
    {
        string file = Path.Combine(Paths.Shipped, BuildTimeFilename);
        return File.Exists(file) ? File.ReadAllText(file) : "";
    }
}
