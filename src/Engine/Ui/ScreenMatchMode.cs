namespace Engine;

/// <summary>How a canvas fits its reference size to a window of another shape.</summary>
public enum ScreenMatchMode
{
    /// <summary>One of its sides fits, or something between the two.</summary>
    MatchWidthOrHeight,

    /// <summary>The whole of it is seen, and more.</summary>
    Expand,

    /// <summary>It fills the window, and a part of it may lie outside.</summary>
    Shrink,
}
