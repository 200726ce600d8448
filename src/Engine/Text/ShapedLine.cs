namespace Engine;

/// <summary>A line's glyphs; all measures are in shares of the text size.</summary>
public sealed record ShapedLine(IReadOnlyList<ShapedGlyph> Glyphs, float Width, bool RightToLeft);
