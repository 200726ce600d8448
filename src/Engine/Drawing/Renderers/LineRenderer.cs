namespace Engine;

/// <summary>Draws a line through points of the world; its flat side is always turned to the eye.</summary>
public sealed class LineRenderer : RibbonRenderer
{
    /// <summary>Draws the line anew; fewer than two points draw nothing.</summary>
    public void SetPoints(IReadOnlyList<Vector3> points)
    {
        Knots.Clear();
        for (int i = 0; i < points.Count; i++)
        {
            Knots.Add(new Knot(points[i], default, 1));
        }
    }

    internal override void AddTo(PaintMesh mesh, Vector3 eye)
    {
        if (Knots.Count > 1)
        {
            AddBand(mesh, eye);
        }
    }
}
