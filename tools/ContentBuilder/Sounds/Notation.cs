using System.Globalization;
using System.Text.RegularExpressions;

namespace ContentBuilder.Sounds;

/// <summary>Names of notes, and texts whose words stand on an even grid: "C5 - (E G) ." has four places; - holds, . rests, brackets share one place.</summary>
internal static class Notation
{
    private static readonly int[] s_letters = [9, 11, 0, 2, 4, 5, 7];

    public static double Number(string text) => double.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);
    public static double Hertz(double key) => 440 * Math.Pow(2, (key - 69) / 12);
    public static string Name(int key) => "C C#D EbE F F#G AbA BbB ".Substring(key % 12 * 2, 2).Trim() + (key / 12 - 1);

    /// <summary>What a table "key: words; key: words" says of a key.</summary>
    public static string? Entry(string table, string key) => table.Split(';').Select(e => e.Split(':', StringSplitOptions.TrimEntries)).FirstOrDefault(e => e[0] == key)?[1];

    /// <summary>The piano key of a note name ("F#4"), or the one nearest to a frequency if the text is a number.</summary>
    public static int Key(string name)
    {
        if (char.IsDigit(name[0]))
        {
            return (int)Math.Round(69 + 12 * Math.Log2(Number(name) / 440));
        }

        if (name[0] is < 'A' or > 'G' || !char.IsDigit(name[^1]))
        {
            throw new FormatException($"{name} is no note");
        }

        return 12 * (name[^1] - '0' + 1) + s_letters[name[0] - 'A'] + name.Count(c => c == '#') - name.Count(c => c == 'b');
    }

    /// <summary>How hard a word is played: ! harder, ? softer.</summary>
    public static double Force(string token) => token.Contains('!') ? 1.3 : token.Contains('?') ? 0.65 : 1;

    public static IEnumerable<(double Start, double Length, string Token)> Tokens(string text, double every) => Bars(text, 1, 0, Split(text).Length * every);

    /// <summary>Bars of equal length, repeated until there are enough; % stands for the bar before.</summary>
    public static IEnumerable<(double Start, double Length, string Token)> Bars(string text, int count, double start, double length)
    {
        var notes = new List<(double Start, double Length, string Token)>();
        string[] bars = text.Split('|', StringSplitOptions.TrimEntries);
        for (int i = 1; i < bars.Length; i++)
        {
            if (bars[i] == "%")
            {
                bars[i] = bars[i - 1];
            }
        }

        for (int i = 0; i < count; i++)
        {
            Add(notes, bars[i % bars.Length], start + i * length, length);
        }

        return notes.Where(n => n.Token != ".");
    }

    private static void Add(List<(double Start, double Length, string Token)> notes, string text, double start, double length)
    {
        string[] places = Split(text);
        double each = length / places.Length;
        foreach (string place in places)
        {
            if (place[0] == '(')
            {
                Add(notes, place[1..^1], start, each);
            }
            else if (place != "-")
            {
                notes.Add((start, each, place));
            }
            else if (notes.Count > 0)
            {
                notes[^1] = notes[^1] with { Length = notes[^1].Length + each };
            }

            start += each;
        }
    }

    private static string[] Split(string text) => [.. Regex.Matches(text, @"\([^)]*\)|\S+").Select(m => m.Value)];
}
