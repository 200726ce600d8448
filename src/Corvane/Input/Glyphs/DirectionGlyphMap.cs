using Tarvo.Enums;

namespace Corvane.Input;

public sealed class DirectionGlyphMap : BaseGlyphMap<InputSwipe.Direction>;
