namespace Engine;

/// <summary>Triangles of a canvas that are drawn in one go.</summary>
/// <param name="Texture">The picture that they show, or null for the atlases.</param>
internal readonly record struct UiBatch(int FirstIndex, int IndexCount, MaskStep Mask, UiPaint Paint, Texture? Texture);
