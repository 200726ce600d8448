namespace Corvane.Ui.Kit;

/// <summary>A triangle with its right angle in the upper left corner, in a run of two colours.</summary>
public sealed class TriangleGradient : Graphic
{
    private readonly Colour m_startColour = Colour.White;
    private readonly Colour m_endColour = Colour.White;

    /// <summary>Where the end colour lies.</summary>
    private readonly Vector2 m_direction = Vector2.UnitY;

    /// <summary>How far the run is moved, as a share of the triangle.</summary>
    private readonly float m_offset;

    /// <summary>The share of the triangle in which the colours run into each other.</summary>
    private readonly float m_scale = 1;

    protected override void Populate(UiMesh mesh)
    {
        Span<Vector2> corners = [Rect.Min, new Vector2(Rect.X, Rect.Max.Y), Rect.Max];
        (float least, float most) = (float.MaxValue, float.MinValue);
        foreach (Vector2 corner in corners)
        {
            float distance = Vector2.Dot(corner, m_direction);
            (least, most) = (Math.Min(least, distance), Math.Max(most, distance));
        }
        foreach (Vector2 corner in corners)
        {
            float share = most > least ? (Vector2.Dot(corner, m_direction) - least) / (most - least) : 0;
            Colour colour = Colour.Lerp(m_startColour, m_endColour, ((m_offset + share - 0.5f) / Math.Max(m_scale, 0.001f)) + 0.5f);
            mesh.Vertices.Add(new UiVertex(corner, default, (colour * Colour).ToRgba(), 0, default));
        }
        mesh.AddTriangle(0, 1, 2);
    }
}
