namespace Corvane.Ui.Kit;

/// <summary>Colours a graphic from one side to the other.</summary>
public sealed class VertexGradient : VertexEffect
{
    private readonly Vector2 m_direction = Vector2.UnitY;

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
        vertex.Colour = Colour.Lerp(EndColour, StartColour, share).ToRgba();
    }
}
