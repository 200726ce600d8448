namespace Corvane.Ui.Framework;

/// <summary>
/// A plate that wipes across the picture: its point comes first, and when it leaves, it goes on the same way. A lighter one lies under it and
/// shows at both of its ends.
/// </summary>
public sealed class CoverWipe : Graphic
{
    /// <summary>The way in which the plate goes; a leaning one goes from corner to corner.</summary>
    private readonly Vector2 m_way = Vector2.UnitX;

    /// <summary>How far the point stands out.</summary>
    private readonly float m_point = 260;

    /// <summary>How far the lighter plate is seen.</summary>
    private readonly float m_edge = 90;
    private readonly Colour m_edgeColour = Colour.White;
    private float m_head;
    private float m_tail;

    /// <summary>Has the plate cover this share of the picture.</summary>
    /// <param name="share">From 0 to 1.</param>
    /// <param name="isLeaving">It frees what it has covered first.</param>
    public void Show(float share, bool isLeaving)
    {
        (m_tail, m_head) = (isLeaving ? 1 - share : 0, isLeaving ? 1 : share);
        SetDirty();
    }

    protected override void Populate(UiMesh mesh)
    {
        Vector2 way = Vector2.Normalize(m_way), half = Rect.Size / 2;
        float length = Vector2.Dot(half, Vector2.Abs(way)), breadth = Vector2.Dot(half, Vector2.Abs(new Vector2(way.Y, way.X)));
        float from = -length - m_edge, whole = (2 * length) + m_point + (2 * m_edge);
        (float tail, float head) = (from + (m_tail * whole), from + (m_head * whole));
        AddPlate(mesh, way, breadth, tail - m_edge, head, m_edgeColour);
        AddPlate(mesh, way, breadth, tail, head - m_edge, Colour);
    }

    /// <summary>The plate has the same point at both ends.</summary>
    private void AddPlate(UiMesh mesh, Vector2 way, float breadth, float tail, float head, Colour colour)
    {
        if (head <= tail)
        {
            return;
        }
        int first = mesh.Vertices.Count;
        foreach (float side in (ReadOnlySpan<float>)[-1, 0, 1])
        {
            float back = side == 0 ? 0 : m_point;
            Add(tail - back, side);
            Add(head - back, side);
        }
        for (int i = first; i < first + 4; i += 2)
        {
            mesh.AddTriangle(i, i + 1, i + 3);
            mesh.AddTriangle(i, i + 3, i + 2);
        }

        void Add(float along, float side) =>
            mesh.Vertices.Add(new UiVertex(Rect.Centre + (way * along) + (new Vector2(-way.Y, way.X) * breadth * side), default, colour.ToRgba(), 0, default));
    }
}
