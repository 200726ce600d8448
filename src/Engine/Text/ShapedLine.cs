namespace Engine;

/// <summary>A line's glyphs; all measures are in shares of the text size.</summary>
public readonly record struct ShapedLine(IReadOnlyList<ShapedGlyph> Glyphs, float Width, bool RightToLeft);
