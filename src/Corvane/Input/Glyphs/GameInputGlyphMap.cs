using Tarvo.Enums;

namespace Corvane.Input.Glyphs;

/// <summary>Sprites for what buttons on the screen do.</summary>
public sealed class GameInputGlyphMap : BaseGlyphMap<GameInput>;
