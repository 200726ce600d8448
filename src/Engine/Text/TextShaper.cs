using System.Text;

namespace Engine;

/// <summary>Turns a line of text into glyphs in the order in which they are drawn, whatever scripts it mixes.</summary>
public static class TextShaper
{
    private const int MostLines = 2000;

    /// <summary>Longer figures are seldom the same twice.</summary>
    private const int ShortFigures = 3;

    /// <summary>Times and long numbers are made of these; they are set one by one, since no two such texts are alike.</summary>
    private const string Figures = "0123456789:.,/+-% ";

    private static readonly System.Buffers.SearchValues<char> s_figureLetters = System.Buffers.SearchValues.Create(Figures);
    private static readonly Dictionary<FontWeight, (ShapedGlyph? Glyph, float Width)[]> s_figures = [];
    private static readonly Dictionary<(string, FontWeight, int), ShapedLine> s_lines = [];

    /// <summary>A text is measured and then set: the second time it is the same.</summary>
    private static (string Line, FontWeight Weight, ShapedLine Shaped) s_lastFigures = ("", default, null!);

    /// <summary>Whether a paragraph runs from right to left: its first letter with a direction says so.</summary>
    public static bool IsRightToLeft(string paragraph)
    {
        int baseLevel = -1;
        return paragraph.AsSpan().IndexOfAnyInRange('\u0590', '\uFFFF') >= 0 && Bidi.Levels(paragraph, ref baseLevel).Length > 0 && baseLevel == 1;
    }

    /// <param name="line">The text.</param>
    /// <param name="weight">The cut.</param>
    /// <param name="baseLevel">0 in a paragraph that runs to the right, 1 in one that runs to the left, -1 to go by the line itself.</param>
    public static ShapedLine Shape(string line, FontWeight weight, int baseLevel = -1)
    {
        if (line.Length > ShortFigures && line.AsSpan().IndexOfAnyExcept(s_figureLetters) < 0)
        {
            if (s_lastFigures.Line != line || s_lastFigures.Weight != weight)
            {
                s_lastFigures = (line, weight, ComposeFigures(line, weight));
            }
            return s_lastFigures.Shaped;
        }
        if (!s_lines.TryGetValue((line, weight, baseLevel), out ShapedLine? shaped))
        {
            if (s_lines.Count >= MostLines)
            {
                s_lines.Clear();
            }
            s_lines[(line, weight, baseLevel)] = shaped = ShapeAnew(line, weight, baseLevel);
        }
        return shaped;
    }

    private static (ShapedGlyph? Glyph, float Width)[] ShapeFigures(FontWeight weight) =>
        s_figures[weight] = [.. Figures.Select(letter => ShapeAnew(letter.ToString(), weight, 0)).Select(one => (one.Glyphs.Count > 0 ? one.Glyphs[0] : (ShapedGlyph?)null, one.Width))];

    private static ShapedLine ComposeFigures(string line, FontWeight weight)
    {
        (ShapedGlyph? Glyph, float Width)[] figures = s_figures.GetValueOrDefault(weight) ?? ShapeFigures(weight);
        var glyphs = new List<ShapedGlyph>(line.Length);
        float width = 0;
        for (int i = 0; i < line.Length; i++)
        {
            (ShapedGlyph? glyph, float advance) = figures[Figures.IndexOf(line[i], StringComparison.Ordinal)];
            if (glyph is { } figure)
            {
                glyphs.Add(figure with { Offset = figure.Offset + new Vector2(width, 0), Cluster = i });
            }
            width += advance;
        }
        return new ShapedLine(glyphs, width, false);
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
