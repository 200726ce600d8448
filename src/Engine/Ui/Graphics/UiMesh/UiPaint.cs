namespace Engine;

/// <summary>From what pixels of the interface get their colour. Each kind has a shader of its own: without a graphics card the plain ones are many times as fast.</summary>
internal enum UiPaint
{
    /// <summary>From the corners alone.</summary>
    Colour,

    /// <summary>From a picture, coloured by the corners.</summary>
    Picture,

    /// <summary>From the distance to a letter's edge.</summary>
    Glyph,

    /// <summary>From a picture or the corners, turned to grey.</summary>
    Toned,

    /// <summary>They get none: what is solid there is a mask.</summary>
    Shape,
}
