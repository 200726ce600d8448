namespace Engine;

/// <summary>The distance fields of all glyphs that were needed so far. One field serves every text size.</summary>
internal static class GlyphAtlas
{
    /// <summary>So far around an outline its distance is known, in pixels of the field.</summary>
    public const int Spread = 8;

    private static readonly Dictionary<(FontFace, ushort), GlyphPicture?> s_pictures = [];
    private static int s_drawnAfter;

    /// <summary>The glyph's picture, or null for one without an outline.</summary>
    public static GlyphPicture? Get(FontFace face, ushort glyph)
    {
        ForgetLost();
        if (!s_pictures.TryGetValue((face, glyph), out GlyphPicture? picture))
        {
            picture = GlyphField.Of(face.Outlines, glyph, Spread) is { } field ? Add(field) : null;
            ForgetLost();
            s_pictures[(face, glyph)] = picture;
        }
        return picture;
    }

    private static GlyphPicture Add(GlyphField field)
    {
        const float em = FontFace.FieldSize;
        SkiaSharp.SKRectI box = field.Box;
        return new GlyphPicture(new Rect(box.Left / em, -box.Bottom / em, box.Width / em, box.Height / em), Atlas.Glyphs.Add(box.Width, box.Height, AtlasPicture.Begin(field, box.Width, box.Height)));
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
