namespace Engine;

/// <summary>A picture of the interface. It is drawn for the size at which it is shown.</summary>
public sealed class Sprite : EngineObject
{
    /// <summary>Its own size in canvas units.</summary>
    public Vector2 Size { get; internal init; } = Vector2.One;

    /// <summary>What is not stretched on each side, in canvas units: left, bottom, right, top.</summary>
    public Vector4 Border { get; internal init; }

    /// <summary>
    /// The picture's place in <see cref="Atlas.Sprites"/> from 0 to 1, sharp for so many pixels a unit. It begins at the picture's lower left
    /// corner; rows count from the top, so its height is negative.
    /// </summary>
    public Rect Draw(float pixelsPerUnit) => default;
}
