using Tarvo.Enums;

namespace Corvane.Input;

public sealed class KeyCodeGlyphMap : BaseGlyphMap<KeyCode>;
