namespace Engine;

/// <summary>Draws a line through points of the world; its flat side is always turned to the eye.</summary>
public sealed class LineRenderer : RibbonRenderer
{
    private readonly List<Knot> m_knots = [];

    /// <summary>Draws the line anew; fewer than two points draw nothing.</summary>
    public void SetPoints(IReadOnlyList<Vector3> points)
    {
        m_knots.Clear();
        for (int i = 0; i < points.Count; i++)
        {
            m_knots.Add(new Knot(points[i], default, 1));
        }
    }

    internal override void AddTo(PaintMesh mesh, Vector3 eye)
    {
        if (m_knots.Count > 1)
        {
            AddBand(mesh, eye, m_knots);
        }
    }
}
