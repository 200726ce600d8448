namespace Corvane.Input.Bindings;

/// <summary>Which part of the screen a swipe must begin in.</summary>
public enum SwipeScreenZone
{
    None = 0,
    Custom = -92066078,
    Left = -1290930909,
    Right = -1134475173,
}
