namespace Engine;

/// <summary>A glyph in its place on a line.</summary>
/// <param name="Offset">From the line's left end on its base line, upwards positive.</param>
/// <param name="Cluster">The character that it stands for, as a place in the text.</param>
/// <param name="IsLeftwards">Whether the next letter stands to the left of it.</param>
public readonly record struct ShapedGlyph(FontFace Face, ushort Glyph, Vector2 Offset, int Cluster, bool IsLeftwards);
