namespace Engine;

/// <summary>What a camera's part of the picture holds before it draws.</summary>
public enum ClearMode
{
    /// <summary>The sky of the place.</summary>
    Sky,

    /// <summary>One colour.</summary>
    SolidColour,

    /// <summary>What earlier cameras drew there; it lies behind everything that this one sees.</summary>
    DepthOnly,
}
