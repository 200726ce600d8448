namespace Engine;

/// <summary>Breaks text into lines that fit a width: at spaces, after slashes, and between the letters of scripts that have none.</summary>
public static class LineBreaker
{
    private const string Ellipsis = "…";

    /// <param name="text">The text; its own line ends stay.</param>
    /// <param name="weight">The cut in which it is set.</param>
    /// <param name="width">In shares of the text size.</param>
    /// <param name="into">Gets the lines, each with the place in the text at which it begins.</param>
    public static void Break(ReadOnlyMemory<char> text, FontWeight weight, float width, List<(ReadOnlyMemory<char> Text, int Start)> into)
    {
        into.Clear();
        int start = 0;
        for (int length; (length = text.Span[start..].IndexOf('\n')) >= 0; start += length + 1)
        {
            BreakParagraph(text.Slice(start, length), start, weight, width, into);
        }
        BreakParagraph(text[start..], start, weight, width, into);
    }

    /// <summary>The longest beginning of a line that fits together with an ellipsis.</summary>
    public static string Shorten(ReadOnlySpan<char> line, FontWeight weight, float width)
    {
        int length = line.Length;
        while (length > 0 && TextShaper.Shape($"{line[..length].TrimEnd()}{Ellipsis}", weight).Width > width)
        {
            length -= length > 1 && char.IsLowSurrogate(line[length - 1]) ? 2 : 1;
        }
        return $"{line[..length].TrimEnd()}{Ellipsis}";
    }

    private static void BreakParagraph(ReadOnlyMemory<char> paragraph, int offset, FontWeight weight, float width, List<(ReadOnlyMemory<char>, int)> into)
    {
        int lineStart = 0, fitting = 0;
        for (int i = 1; i <= paragraph.Length; i++)
        {
            if (i < paragraph.Length && !MayBreakBefore(paragraph.Span, i))
            {
                continue;
            }
            if (fitting > lineStart && TextShaper.Shape(paragraph[lineStart..i].TrimEnd().Span, weight).Width > width)
            {
                into.Add((paragraph[lineStart..fitting].TrimEnd(), offset + lineStart));
                lineStart = fitting;
            }
            fitting = i;
        }
        into.Add((paragraph[lineStart..], offset + lineStart));
    }

    private static bool MayBreakBefore(ReadOnlySpan<char> text, int i) =>
        (char.IsWhiteSpace(text[i - 1]) && !char.IsWhiteSpace(text[i])) || text[i - 1] == '/' || IsIdeograph(text[i]) || (IsIdeograph(text[i - 1]) && char.IsLetterOrDigit(text[i]));

    private static bool IsIdeograph(char letter) => letter is (>= '\u3041' and <= '\u30FF') or (>= '\u3400' and <= '\u9FFF') or (>= '\uAC00' and <= '\uD7A3');
}
