namespace Engine;

/// <summary>A glyph's place in the atlas.</summary>
/// <param name="Box">Around the glyph's origin, in shares of the text size, upwards positive.</param>
/// <param name="Texture">From the lower left corner.</param>
internal sealed record GlyphPicture(Rect Box, Rect Texture);
