using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of an interface triangle.</summary>
/// <param name="Position">In pixels from the lower left corner.</param>
/// <param name="Texture">Where in the atlas.</param>
/// <param name="Look">Outline in pixels, weight in pixels, distance field's pixels from 0 to 1; the last is 0 for pictures.</param>
[StructLayout(LayoutKind.Sequential)]
public record struct UiVertex(Vector2 Position, Vector2 Texture, uint Colour, uint Second, Vector3 Look)
{
    /// <summary>How far the colour turns to grey, and how bright that grey is.</summary>
    public Vector2 Tone { get; set; }
}
