namespace Engine;

/// <summary>How a sprite fills its rectangle.</summary>
public enum ImageType
{
    /// <summary>Stretched as a whole, or, when the sprite has borders, only between them.</summary>
    Simple,

    /// <summary>Repeated at its own size.</summary>
    Tiled,

    /// <summary>Shown as far as <see cref="Image.FillAmount"/> says.</summary>
    Filled,
}
