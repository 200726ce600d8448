using System.Text;

namespace Engine;

/// <summary>Turns a line of text into glyphs in the order in which they are drawn, whatever scripts it mixes.</summary>
public static class TextShaper
{
    private const int MostLines = 2000;

    /// <summary>Numbers and times are made of these; they are set one by one, since few such texts are alike.</summary>
    private const string Figures = "0123456789:.,/+-% ";

    private static readonly System.Buffers.SearchValues<char> s_figureLetters = System.Buffers.SearchValues.Create(Figures);
    private static readonly Dictionary<FontWeight, (ShapedGlyph? Glyph, float Width)[]> s_figures = [];
    private static readonly List<ShapedGlyph> s_composed = [];

    /// <summary>The lines of each cut and direction.</summary>
    private static readonly Dictionary<(FontWeight, int), Dictionary<string, ShapedLine>> s_lines = [];

    /// <summary>Whether a paragraph runs from right to left: its first letter with a direction says so.</summary>
    public static bool IsRightToLeft(ReadOnlySpan<char> paragraph)
    {
        int baseLevel = -1;
        return paragraph.IndexOfAnyInRange('\u0590', '\uFFFF') >= 0 && Bidi.Levels(paragraph.ToString(), ref baseLevel).Length > 0 && baseLevel == 1;
    }

    /// <summary>Turns a line into glyphs; those of numbers serve until the next call.</summary>
    /// <param name="line">The text.</param>
    /// <param name="weight">The cut.</param>
    /// <param name="baseLevel">0 in a paragraph that runs to the right, 1 in one that runs to the left, -1 to go by the line itself.</param>
    public static ShapedLine Shape(ReadOnlySpan<char> line, FontWeight weight, int baseLevel = -1)
    {
        if (line.IndexOfAnyExcept(s_figureLetters) < 0)
        {
            return ComposeFigures(line, weight);
        }
        if (!s_lines.TryGetValue((weight, baseLevel), out Dictionary<string, ShapedLine>? known))
        {
            s_lines[(weight, baseLevel)] = known = [];
        }
        Dictionary<string, ShapedLine>.AlternateLookup<ReadOnlySpan<char>> lines = known.GetAlternateLookup<ReadOnlySpan<char>>();
        if (!lines.TryGetValue(line, out ShapedLine shaped))
        {
            if (known.Count >= MostLines)
            {
                known.Clear();
            }
            lines[line] = shaped = ShapeAnew(line.ToString(), weight, baseLevel);
        }
        return shaped;
    }

    private static (ShapedGlyph? Glyph, float Width)[] ShapeFigures(FontWeight weight) =>
        s_figures[weight] = [.. Figures.Select(letter => ShapeAnew(letter.ToString(), weight, 0)).Select(one => (one.Glyphs.Count > 0 ? one.Glyphs[0] : (ShapedGlyph?)null, one.Width))];

    private static ShapedLine ComposeFigures(ReadOnlySpan<char> line, FontWeight weight)
    {
        (ShapedGlyph? Glyph, float Width)[] figures = s_figures.GetValueOrDefault(weight) ?? ShapeFigures(weight);
        s_composed.Clear();
        float width = 0;
        for (int i = 0; i < line.Length; i++)
        {
            (ShapedGlyph? glyph, float advance) = figures[Figures.IndexOf(line[i], StringComparison.Ordinal)];
            if (glyph is { } figure)
            {
                s_composed.Add(figure with { Offset = figure.Offset + new Vector2(width, 0), Cluster = i });
            }
            width += advance;
        }
        return new ShapedLine(s_composed, width, false);
    }

    private static ShapedLine ShapeAnew(string line, FontWeight weight, int baseLevel)
    {
        byte[] levels = Bidi.Levels(line, ref baseLevel);
        List<Run> runs = CutRuns(line, weight, levels);
        Bidi.Reorder(runs, run => run.Level);
        var glyphs = new List<ShapedGlyph>(line.Length);
        float width = 0;
        foreach (Run run in runs)
        {
            width += run.Face.Shape(line, run.Start, run.End - run.Start, run.Level % 2 == 1, width, glyphs);
        }
        return new ShapedLine(glyphs, width, baseLevel == 1);
    }

    /// <summary>Cuts a line where direction or font change. Spaces and marks stay with the font of the letter before them.</summary>
    private static List<Run> CutRuns(string line, FontWeight weight, byte[] levels)
    {
        var runs = new List<Run>();
        int at = 0;
        foreach (Rune rune in line.EnumerateRunes())
        {
            bool follows = runs.Count > 0 && (Rune.IsWhiteSpace(rune) || Rune.GetUnicodeCategory(rune) is System.Globalization.UnicodeCategory.NonSpacingMark or System.Globalization.UnicodeCategory.EnclosingMark);
            FontFace face = follows ? runs[^1].Face : FontLibrary.Find(weight, rune.Value);
            if (runs.Count > 0 && ReferenceEquals(runs[^1].Face, face) && runs[^1].Level == levels[at])
            {
                runs[^1] = runs[^1] with { End = at + rune.Utf16SequenceLength };
            }
            else
            {
                runs.Add(new Run(face, levels[at], at, at + rune.Utf16SequenceLength));
            }
            at += rune.Utf16SequenceLength;
        }
        return runs;
    }

    private readonly record struct Run(FontFace Face, byte Level, int Start, int End);
}
