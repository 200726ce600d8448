/*
 * Mirrors each vertex about the middle of the graphic's bounds, on either axis or both; setting an
 * axis asks for a redraw.
 */
namespace Corvane.Ui.Kit;

/// <summary>Mirrors a graphic.</summary>
public sealed class Flip : VertexEffect
{
    public bool FlipHorizontal
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    }

    public bool FlipVertical
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    }

    protected override void Change(ref UiVertex vertex, Rect bounds)
    {
        // Between bounds of 10 and 30, a vertex at 12 goes to 28.
        Vector2 mirrored = bounds.Min + bounds.Max - vertex.Position;
        vertex.Position = new Vector2(FlipHorizontal ? mirrored.X : vertex.Position.X, FlipVertical ? mirrored.Y : vertex.Position.Y);
    }
}
