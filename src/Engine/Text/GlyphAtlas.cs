namespace Engine;

/// <summary>The distance fields of all glyphs that were needed so far. One field serves every text size.</summary>
internal static class GlyphAtlas
{
    /// <summary>So far around an outline its distance is known, in pixels of the field.</summary>
    public const int Spread = 8;

    private static readonly Dictionary<(FontFace, ushort), GlyphPicture?> s_pictures = [];
    private static readonly GlyphField s_field = new(Spread);
    private static int s_drawnAfter;

    /// <summary>The glyph's picture, or null for one without an outline.</summary>
    public static GlyphPicture? Get(FontFace face, ushort glyph)
    {
        ForgetLost();
        if (!s_pictures.TryGetValue((face, glyph), out GlyphPicture? picture))
        {
            picture = s_field.Make(face.Outlines, glyph) is { } made ? Add(made.Texels, made.Box) : null;
            ForgetLost();
            s_pictures[(face, glyph)] = picture;
        }
        return picture;
    }

    private static GlyphPicture Add(SkiaSharp.SKBitmap texels, SkiaSharp.SKRectI box)
    {
        const float em = FontFace.FieldSize;
        return new GlyphPicture(new Rect(box.Left / em, -box.Bottom / em, box.Width / em, box.Height / em), Atlas.Glyphs.Add(box.Width, box.Height, Task.FromResult(texels)));
    }

    private static void ForgetLost()
    {
        if (s_drawnAfter != Atlas.Glyphs.Restarts)
        {
            s_pictures.Clear();
            s_drawnAfter = Atlas.Glyphs.Restarts;
        }
    }
}
