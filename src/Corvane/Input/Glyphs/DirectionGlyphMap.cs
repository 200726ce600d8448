using Corvane.Input.Processors;
using Tarvo.Enums;

namespace Corvane.Input.Glyphs;

public sealed class DirectionGlyphMap : BaseGlyphMap<InputSwipe.Direction>;
