using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Engine;

/// <summary>One font file, for shaping and for outlines. All measures are in shares of the text size.</summary>
public sealed class FontFace
{
    /// <summary>Pixels of the text size at which outlines become distance fields.</summary>
    internal const int FieldSize = 48;

    /// <summary>Digits are of equal width, so that running numbers stand still.</summary>
    private static readonly Feature[] s_features = [new(new Tag('t', 'n', 'u', 'm'), 1)];

    private readonly Font m_shaper;
    private readonly float m_unitsPerEm;

    internal FontFace(SKTypeface typeface, byte[] file, int index, float extraWeight)
    {
        Typeface = typeface;
        ExtraWeight = extraWeight;
        Outlines = new SKFont(typeface, FieldSize) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
        GCHandle kept = GCHandle.Alloc(file, GCHandleType.Pinned);          // the shaper reads the file as long as the face lives: for good
        using var blob = new Blob(kept.AddrOfPinnedObject(), file.Length, MemoryMode.ReadOnly);
        using var face = new Face(blob, index);
        m_shaper = new Font(face);
        m_unitsPerEm = face.UnitsPerEm;
        m_shaper.SetScale((int)m_unitsPerEm, (int)m_unitsPerEm);
        m_shaper.SetFunctionsOpenType();
    }

    internal SKTypeface Typeface { get; }

    internal SKFont Outlines { get; }

    /// <summary>The least weight to add, which makes up for a bold cut that the font lacks.</summary>
    internal float ExtraWeight { get; }

    internal bool Has(int codePoint) => Outlines.ContainsGlyph(codePoint);

    /// <summary>Appends the glyphs of a run in drawing order and returns the run's width.</summary>
    internal float Shape(string text, int start, int length, bool rightToLeft, float x, List<ShapedGlyph> into)
    {
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(text, start, length);
        buffer.GuessSegmentProperties();
        buffer.Direction = rightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        m_shaper.Shape(buffer, s_features);
        ReadOnlySpan<GlyphInfo> glyphs = buffer.GetGlyphInfoSpan();
        ReadOnlySpan<GlyphPosition> positions = buffer.GetGlyphPositionSpan();
        float width = 0;
        for (int i = 0; i < glyphs.Length; i++)
        {
            var offset = new Vector2(x + width + (positions[i].XOffset / m_unitsPerEm), positions[i].YOffset / m_unitsPerEm);
            into.Add(new ShapedGlyph(this, (ushort)glyphs[i].Codepoint, offset, (int)glyphs[i].Cluster, rightToLeft));
            width += positions[i].XAdvance / m_unitsPerEm;
        }
        return width;
    }
}
