/*
 * Turns each vertex in quarter steps, as a share of the bounds, so that a graphic that is not
 * square is stretched to fit.
 */
namespace Corvane.Ui.Kit;

/// <summary>Turns a graphic clockwise within its place, which it goes on to fill.</summary>
public sealed class Rotate : VertexEffect
{
    private readonly Rotation m_rotation;

    public enum Rotation { None, Quarter, Half, ThreeQuarter }

    protected override void Change(ref UiVertex vertex, Rect bounds)
    {
        Vector2 place = (vertex.Position - bounds.Min) / bounds.Size;
        // For a quarter turn, the lower left corner (0, 0) becomes (0, 1), the upper left.
        vertex.Position = bounds.Min + (bounds.Size * m_rotation switch
        {
            Rotation.Quarter => new Vector2(place.Y, 1 - place.X),
            Rotation.Half => Vector2.One - place,
            Rotation.ThreeQuarter => new Vector2(1 - place.Y, place.X),
            _ => place,
        });
    }
}
