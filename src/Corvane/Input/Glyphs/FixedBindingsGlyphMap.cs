using Corvane.Input.Bindings;

namespace Corvane.Input.Glyphs;

/// <summary>Sprites for gestures; a glyph stands for exactly its combination of gestures.</summary>
public sealed class FixedBindingsGlyphMap : BaseGlyphMap<FixedBindingFlags>;
