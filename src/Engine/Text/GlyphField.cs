using System.Buffers;
using SkiaSharp;

namespace Engine;

/// <summary>Turns a glyph's outline into a field of distances: 128 on the edge, more inside, `spread` texels to either end.</summary>
internal sealed class GlyphField : IPainter
{
    private readonly int m_spread;
    private readonly List<(Vector2 From, Vector2 To)> m_lines = [];

    private GlyphField(int spread, SKPath path, SKRectI box)
    {
        (m_spread, Box) = (spread, box);
        Flatten(path, new Vector2(box.Left, box.Top));
    }

    /// <summary>Relative to the glyph's origin, y down.</summary>
    public SKRectI Box { get; }

    /// <summary>Null for glyphs without an outline (spaces, colour pictures).</summary>
    public static GlyphField? Of(SKFont font, ushort glyph, int spread)
    {
        using SKPath? raw = font.GetGlyphPath(glyph);
        if (raw is null || raw.IsEmpty)
        {
            return null;
        }
        using SKPath path = raw.Simplify(); // strokes of one glyph may overlap; afterwards the even-odd rule holds
        SKRect bounds = path.TightBounds;
        var box = new SKRectI((int)MathF.Floor(bounds.Left) - spread, (int)MathF.Floor(bounds.Top) - spread,
            (int)MathF.Ceiling(bounds.Right) + spread, (int)MathF.Ceiling(bounds.Bottom) + spread);
        return new GlyphField(spread, path, box);
    }

    /// <summary>The distances, a byte each, for the whole box.</summary>
    public SKBitmap Paint(int width, int height)
    {
        float[] distance = ArrayPool<float>.Shared.Rent(width * height);
        Measure(distance);
        SKBitmap field = Fill(distance);
        ArrayPool<float>.Shared.Return(distance);
        return field;
    }

    private void Flatten(SKPath path, Vector2 origin)
    {
        Vector2 start = default, last = default;
        var p = new SKPoint[4];
        using SKPath.RawIterator steps = path.CreateRawIterator();
        for (SKPathVerb verb; (verb = steps.Next(p)) != SKPathVerb.Done;)
        {
            Vector2 a = last, b = At(1), c = At(2), d = At(3);
            switch (verb)
            {
                case SKPathVerb.Move: start = last = At(0); break;
                case SKPathVerb.Line: To(b); break;
                case SKPathVerb.Close: To(start); break;
                case SKPathVerb.Quad or SKPathVerb.Conic:
                    for (int i = 1; i <= 6; i++)
                    {
                        To(Vector2.Lerp(Vector2.Lerp(a, b, i / 6f), Vector2.Lerp(b, c, i / 6f), i / 6f));
                    }
                    break;
                case SKPathVerb.Cubic:
                    for (int i = 1; i <= 8; i++)
                    {
                        float t = i / 8f, u = 1 - t;
                        To(a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t));
                    }
                    break;
            }
        }

        Vector2 At(int i) => new Vector2(p[i].X, p[i].Y) - origin;
        void To(Vector2 next)
        {
            if (next != last)
            {
                m_lines.Add((last, next));
            }
            last = next;
        }
    }

    /// <summary>The square of each texel's distance from the edge.</summary>
    private void Measure(float[] distance)
    {
        (int width, int height) = (Box.Width, Box.Height);
        distance.AsSpan(0, width * height).Fill(m_spread * m_spread);
        foreach ((Vector2 from, Vector2 to) in m_lines)
        {
            Vector2 line = to - from, low = Vector2.Min(from, to) - new Vector2(m_spread), high = Vector2.Max(from, to) + new Vector2(m_spread);
            float scale = 1 / line.LengthSquared();
            for (int y = Math.Max(0, (int)low.Y); y <= Math.Min(height - 1, (int)high.Y); y++)
            {
                for (int x = Math.Max(0, (int)low.X); x <= Math.Min(width - 1, (int)high.X); x++)
                {
                    Vector2 offset = new Vector2(x + .5f, y + .5f) - from;
                    float squared = (offset - line * Math.Clamp(Vector2.Dot(offset, line) * scale, 0, 1)).LengthSquared();
                    ref float best = ref distance[y * width + x];
                    best = MathF.Min(best, squared);
                }
            }
        }
    }

    /// <summary>A texel that an odd number of edges lies before is inside.</summary>
    private SKBitmap Fill(float[] squared)
    {
        (int width, int height) = (Box.Width, Box.Height);
        var crossings = new List<float>();
        var field = new SKBitmap(width, height, SKColorType.Gray8, SKAlphaType.Opaque);
        Span<byte> texels = field.GetPixelSpan();
        for (int y = 0; y < height; y++)
        {
            float row = y + .5f;
            crossings.Clear();
            foreach ((Vector2 a, Vector2 b) in m_lines)
            {
                if (a.Y <= row != b.Y <= row)
                {
                    crossings.Add(a.X + (row - a.Y) / (b.Y - a.Y) * (b.X - a.X));
                }
            }
            crossings.Sort();
            for (int x = 0, passed = 0; x < width; x++)
            {
                while (passed < crossings.Count && crossings[passed] < x + .5f)
                {
                    passed++;
                }
                float distance = MathF.Sqrt(squared[y * width + x]) / m_spread;
                texels[y * width + x] = (byte)(127.5f + 127.5f * (passed % 2 == 1 ? distance : -distance) + .5f);
            }
        }
        return field;
    }
}
