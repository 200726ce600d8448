using System.Globalization;

namespace Protocol.Generator;

/// <summary>Writes out names with braces as a shell does: <c>{Front,Rear}Axle</c>, <c>Level{08..12}</c>, nested ones included.</summary>
internal static class Braces
{
    public static IEnumerable<string> Expand(string text)
    {
        int open = text.IndexOf('{');
        if (open < 0)
        {
            return [text];
        }
        int close = ClosingBrace(text, open);
        string inside = text.Substring(open + 1, close - open - 1);
        string before = text.Substring(0, open);
        List<string> ends = [.. Expand(text.Substring(close + 1))];
        return from choice in Choices(inside) from end in ends select before + choice + end;
    }

    private static IEnumerable<string> Choices(string inside)
    {
        int dots = inside.IndexOf("..", StringComparison.Ordinal);
        if (dots >= 0 && inside.IndexOf(',') < 0)
        {
            string from = inside.Substring(0, dots), to = inside.Substring(dots + 2);
            int first = int.Parse(from, CultureInfo.InvariantCulture), last = int.Parse(to, CultureInfo.InvariantCulture);
            string digits = from.Length > 1 && from[0] == '0' ? "D" + from.Length : "D";
            return Enumerable.Range(first, last - first + 1).Select(n => n.ToString(digits, CultureInfo.InvariantCulture));
        }
        return SplitAtTop(inside).SelectMany(Expand);
    }

    private static IEnumerable<string> SplitAtTop(string text)
    {
        int depth = 0, start = 0;
        for (int i = 0; i < text.Length; i++)
        {
            depth += text[i] == '{' ? 1 : text[i] == '}' ? -1 : 0;
            if (text[i] == ',' && depth == 0)
            {
                yield return text.Substring(start, i - start);
                start = i + 1;
            }
        }
        yield return text.Substring(start);
    }

    private static int ClosingBrace(string text, int open)
    {
        int depth = 0;
        for (int i = open; i < text.Length; i++)
        {
            depth += text[i] == '{' ? 1 : text[i] == '}' ? -1 : 0;
            if (depth == 0)
            {
                return i;
            }
        }
        throw new FormatException($"a brace of '{text}' is not closed");
    }
}
