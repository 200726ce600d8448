using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Direction of each character of one paragraph: the Unicode algorithm without embeddings and isolates.</summary>
internal static class Bidi
{
    private enum Kind : byte { Left, Right, Arabic, Number, ArabicNumber, Sign, Currency, Separator, Mark, Neutral }

    /// <summary>Even levels run left to right, odd ones right to left. A base of -1 means: as the first letter says.</summary>
    public static byte[] Levels(string text, ref int baseLevel)
    {
        int n = text.Length;
        var kinds = new Kind[n];
        for (int i = 0; i < n; i++)
        {
            bool pair = char.IsHighSurrogate(text[i]) && i + 1 < n && char.IsLowSurrogate(text[i + 1]);
            kinds[i] = KindOf(pair ? char.ConvertToUtf32(text, i) : text[i]);
            if (pair)
            {
                kinds[i + 1] = kinds[i++];
            }
        }
        if (baseLevel < 0)
        {
            baseLevel = Array.Find(kinds, k => k <= Kind.Arabic) == Kind.Left ? 0 : kinds.Any(k => k <= Kind.Arabic) ? 1 : 0;
        }
        Kind own = baseLevel == 1 ? Kind.Right : Kind.Left;
        ResolveNumbers(kinds, own);
        ResolveBrackets(text, kinds, own);
        ForEachRun(kinds, Kind.Neutral, (start, end) => // neutral signs between two alike go with them
            kinds.AsSpan(start, end - start).Fill(Side(kinds, start - 1, own) == Side(kinds, end, own) ? Side(kinds, end, own) : own));

        int left = baseLevel * 2;
        return Array.ConvertAll(kinds, k => (byte)(k == Kind.Right ? 1 : k == Kind.Left ? left : 2));
    }

    /// <summary>Puts runs of equal level into the order in which they are drawn.</summary>
    public static void Reorder<T>(List<T> runs, Func<T, byte> level)
    {
        for (int deep = 2; deep >= 1; deep--)
        {
            for (int i = 0; i < runs.Count; i++)
            {
                int end = i;
                while (end < runs.Count && level(runs[end]) >= deep)
                {
                    end++;
                }
                runs.Reverse(i, end - i);
                i = Math.Max(i, end);
            }
        }
    }

    private static void ResolveNumbers(Kind[] kinds, Kind own)
    {
        int n = kinds.Length;
        Kind strong = own;
        for (int i = 0; i < n; i++)
        {
            if (kinds[i] == Kind.Mark)
            {
                kinds[i] = i > 0 ? kinds[i - 1] : own;
            }
            if (kinds[i] <= Kind.Arabic)
            {
                strong = kinds[i];
            }
            else if (kinds[i] == Kind.Number && strong == Kind.Arabic)
            {
                kinds[i] = Kind.ArabicNumber;
            }
        }
        for (int i = 0; i < n; i++)
        {
            if (kinds[i] == Kind.Arabic)
            {
                kinds[i] = Kind.Right;
            }
        }
        for (int i = 1; i < n - 1; i++) // 3.5 and 12:30 are one number
        {
            Kind before = kinds[i - 1];
            bool joins = kinds[i] == Kind.Separator ? before is Kind.Number or Kind.ArabicNumber : kinds[i] == Kind.Sign && before == Kind.Number;
            if (joins && kinds[i + 1] == before)
            {
                kinds[i] = before;
            }
        }
        ForEachRun(kinds, Kind.Currency, (start, end) => kinds.AsSpan(start, end - start).Fill(
            (start > 0 && kinds[start - 1] == Kind.Number) || (end < n && kinds[end] == Kind.Number) ? Kind.Number : Kind.Neutral));
        strong = own;
        for (int i = 0; i < n; i++)
        {
            if (kinds[i] is Kind.Sign or Kind.Separator)
            {
                kinds[i] = Kind.Neutral;
            }
            if (kinds[i] <= Kind.Right)
            {
                strong = kinds[i];
            }
            else if (kinds[i] == Kind.Number && strong == Kind.Left)
            {
                kinds[i] = Kind.Left;
            }
        }
    }

    /// <summary>A pair of brackets goes with the paragraph if something inside does, else with what stands before it.</summary>
    private static void ResolveBrackets(string text, Kind[] kinds, Kind own)
    {
        const string Opening = "([{", Closing = ")]}";
        var open = new Stack<int>();
        var pairs = new List<(int Open, int Close)>();
        for (int i = 0; i < text.Length; i++)
        {
            int which = Closing.IndexOf(text[i]);
            if (kinds[i] != Kind.Neutral)
            {
                continue;
            }
            if (Opening.Contains(text[i]))
            {
                open.Push(i);
            }
            else if (which >= 0 && open.Any(o => text[o] == Opening[which]))
            {
                while (text[open.Peek()] != Opening[which])
                {
                    open.Pop();
                }
                pairs.Add((open.Pop(), i));
            }
        }
        pairs.Sort();
        foreach ((int first, int last) in pairs)
        {
            Kind found = Kind.Neutral;
            for (int i = first + 1; i < last && found != own; i++)
            {
                Kind side = Side(kinds, i, own);
                if (side != Kind.Neutral)
                {
                    found = side;
                }
            }
            if (found != Kind.Neutral && found != own)
            {
                int before = first - 1;
                while (Side(kinds, before, own) == Kind.Neutral)
                {
                    before--;
                }
                found = Side(kinds, before, own);
            }
            kinds[first] = kinds[last] = found;
        }
    }

    private static Kind Side(Kind[] kinds, int i, Kind own) =>
        i < 0 || i >= kinds.Length ? own : kinds[i] is Kind.Left or Kind.Neutral ? kinds[i] : Kind.Right;

    private static void ForEachRun(Kind[] kinds, Kind kind, Action<int, int> act)
    {
        for (int i = 0; i < kinds.Length; i++)
        {
            int end = i;
            while (end < kinds.Length && kinds[end] == kind)
            {
                end++;
            }
            if (end > i)
            {
                act(i, end);
            }
            i = Math.Max(i, end - 1);
        }
    }

    private static Kind KindOf(int c) => c switch
    {
        (>= '0' and <= '9') or (>= 0x6F0 and <= 0x6F9) => Kind.Number,
        (>= 0x660 and <= 0x669) or 0x66B or 0x66C => Kind.ArabicNumber,
        '+' or '-' => Kind.Sign,
        '.' or ',' or ':' or '/' or 0xA0 or 0x202F => Kind.Separator,
        '#' or '$' or '%' or 0xB0 or 0xB1 or (>= 0xA2 and <= 0xA5) or (>= 0x20A0 and <= 0x20CF) or 0x2030 or 0x66A => Kind.Currency,
        0x200E => Kind.Left,
        0x200F => Kind.Right,
        _ when !Rune.IsValid(c) => Kind.Neutral,
        _ => Rune.GetUnicodeCategory(new Rune(c)) switch
        {
            UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark => Kind.Mark,
            <= UnicodeCategory.OtherLetter or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.LetterNumber => c switch
            {
                (>= 0x600 and <= 0x7BF) or (>= 0x860 and <= 0x8FF) or (>= 0xFB50 and <= 0xFDFF) or (>= 0xFE70 and <= 0xFEFF) => Kind.Arabic,
                (>= 0x590 and <= 0x85F) or (>= 0xFB1D and <= 0xFB4F) or (>= 0x10800 and <= 0x10FFF) or (>= 0x1E800 and <= 0x1EFFF) => Kind.Right,
                _ => Kind.Left,
            },
            _ => Kind.Neutral,
        },
    };
}
