namespace Engine;

/// <summary>The distance fields of all glyphs that were needed so far. One field serves every text size.</summary>
internal static class GlyphAtlas
{
    /// <summary>So far around an outline its distance is known, in pixels of the field.</summary>
    public const int Spread = 8;

    private static readonly Dictionary<(FontFace, ushort), GlyphPicture?> s_pictures = [];
    private static readonly AtlasPacker s_packer = new(Atlas.Glyphs.Width, Atlas.Glyphs.Height);
    private static readonly GlyphField s_field = new(Spread);

    /// <summary>The glyph's picture, or null for one without an outline.</summary>
    public static GlyphPicture? Get(FontFace face, ushort glyph)
    {
        if (!s_pictures.TryGetValue((face, glyph), out GlyphPicture? picture))
        {
            picture = s_field.Make(face.Outlines, glyph) is { } made ? Add(made.Texels, made.Box) : null;
            s_pictures[(face, glyph)] = picture;
        }
        return picture;
    }

    private static GlyphPicture Add(byte[] texels, SkiaSharp.SKRectI box)
    {
        Atlas atlas = Atlas.Glyphs;
        if (s_packer.Place(box.Width, box.Height) is not { } place)
        {
            s_packer.Restart();
            s_pictures.Clear();
            place = s_packer.Place(box.Width, box.Height)!.Value;
        }
        for (int row = 0; row < box.Height; row++)
        {
            texels.AsSpan(row * box.Width, box.Width).CopyTo(atlas.Pixels.AsSpan(((place.Y + row) * atlas.Width) + place.X));
        }
        atlas.SetChanged(place.Y, box.Height);
        const float em = FontFace.FieldSize;
        return new GlyphPicture(
            new Rect(box.Left / em, -box.Bottom / em, box.Width / em, box.Height / em),
            new Rect((float)place.X / atlas.Width, (float)(place.Y + box.Height) / atlas.Height, (float)box.Width / atlas.Width, -(float)box.Height / atlas.Height));
    }
}
