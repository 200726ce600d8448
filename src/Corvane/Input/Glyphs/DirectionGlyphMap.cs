using Corvane.Input.Processors;

namespace Corvane.Input.Glyphs;

public sealed class DirectionGlyphMap : BaseGlyphMap<InputSwipe.Direction>;
