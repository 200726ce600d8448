namespace Corvane.Input.Glyphs;

/// <summary>Sprites for axes by name.</summary>
public sealed class StringGlyphMap : BaseGlyphMap<string>;
