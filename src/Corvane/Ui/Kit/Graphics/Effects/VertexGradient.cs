namespace Corvane.Ui.Kit;

/// <summary>Colours a graphic from one side to the other.</summary>
public sealed class VertexGradient : VertexEffect
{
    private readonly Vector2 m_direction = Vector2.UnitY;

    /// <summary>How far the run is moved towards the end, as a share of the graphic.</summary>
    private readonly float m_offset;

    /// <summary>The share of the graphic in which the colours run into each other.</summary>
    private readonly float m_scale = 1;

    /// <summary>The colour at the side where the direction points.</summary>
    public Colour StartColour
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    } = Colour.White;

    public Colour EndColour
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    } = Colour.White;

    protected override void Change(ref UiVertex vertex, Rect bounds)
    {
        Vector2 way = Vector2.Normalize(m_direction);
        float half = Vector2.Dot(Vector2.Abs(way), bounds.Size) / 2;
        float share = half > 0 ? (Vector2.Dot(vertex.Position - bounds.Centre, way) / half / 2) + 0.5f : 0;
        vertex.Colour = Colour.Lerp(EndColour, StartColour, Maths.Clamp01(((m_offset + share - 0.5f) / Math.Max(m_scale, 0.001f)) + 0.5f)).ToRgba();
    }
}
