namespace Corvane.Input.Glyphs;

public sealed class KeyCodeGlyphMap : BaseGlyphMap<KeyCode>;
