/*
 * Strips marks from a text in one pass from left to right and records each as a span whose Start
 * and End count letters of the plain text, not of the marked one. Open marks wait on a stack, so
 * an end mark closes the innermost. The private overload judges a single mark, and its null leaves
 * the mark in the text.
 */
using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// Reads the marks in a text: <c>&lt;size=70%&gt;</c>, <c>&lt;colour=#FF7D1F&gt;</c> and <c>&lt;link=name&gt;</c>, each ended by
/// <c>&lt;/&gt;</c>. What is no such mark stays as it is written.
/// </summary>
public static class TextMarkup
{
    private const string End = "</>";

    /// <summary>Returns the text without marks, and what they said.</summary>
    public static string Read(string text, List<TextSpan> spans)
    {
        spans.Clear();
        if (!text.Contains('<', StringComparison.Ordinal))
        {
            return text;
        }
        var plain = new StringBuilder(text.Length);
        var open = new Stack<TextSpan>();
        for (int i = 0; i < text.Length;)
        {
            int close = text[i] == '<' ? text.IndexOf('>', i) : -1;
            // With nothing open, an end mark fails here and in the reader below, so it stays as
            // text.
            if (close > 0 && text.AsSpan(i, close - i + 1) is End && open.TryPop(out TextSpan ended))
            {
                spans.Add(ended with { End = plain.Length });
                i = close + 1;
            }
            else if (close > 0 && Read(text.AsSpan(i + 1, close - i - 1), plain.Length) is { } span)
            {
                open.Push(span);
                i = close + 1;
            }
            else
            {
                // Only one letter is passed over, so in "a < b <size=50%>" the later mark is still
                // found.
                plain.Append(text[i++]);
            }
        }
        // Marks never ended reach to the end of the text, innermost first.
        while (open.TryPop(out TextSpan unended))
        {
            spans.Add(unended with { End = plain.Length });
        }
        return plain.ToString();
    }

    private static TextSpan? Read(ReadOnlySpan<char> mark, int start)
    {
        int equals = mark.IndexOf('=');
        if (equals < 0)
        {
            return null;
        }
        ReadOnlySpan<char> value = mark[(equals + 1)..];
        switch (mark[..equals])
        {
            // "70%" and "70" both give 0.7; zero, negative or unreadable sizes are no mark.
            case "size" when float.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out float share) && share > 0:
                return new TextSpan(start, start, share / 100, null, null);
            // Six or eight hex digits after the #, checked before parsing.
            case "colour" when value.Length is 7 or 9 && value[0] == '#' && value[1..].IndexOfAnyExcept("0123456789ABCDEFabcdef") < 0:
                return new TextSpan(start, start, 1, Engine.Colour.Parse(value.ToString()), null);
            case "link":
                return new TextSpan(start, start, 1, null, value.ToString());
            default:
                return null;
        }
    }
}
