namespace Corvane.Ui.Kit;

/// <summary>Bends a graphic that lies flat, such as a line of text, over a circle below it.</summary>
public sealed class Arc : VertexEffect
{
    private readonly Mode m_mode;
    private readonly float m_angle;
    private readonly float m_radius = 10;

    /// <summary>What is given: how far round the ends are, how large the circle is, or both, whatever the graphic's width.</summary>
    public enum Mode { ForceAngle, ForceRadius, ForceBoth }

    protected override void Change(ref UiVertex vertex, Rect bounds)
    {
        float angle = m_angle * Maths.DegreesToRadians;
        if (bounds.Width <= 0 || Math.Abs(m_angle) < 1)
        {
            return;
        }
        float radius = m_mode == Mode.ForceAngle ? bounds.Width / angle : m_radius;
        angle = m_mode == Mode.ForceRadius ? bounds.Width / radius : angle;
        float outwards = radius + vertex.Position.Y - bounds.Centre.Y;
        (float sine, float cosine) = MathF.SinCos(angle * (vertex.Position.X - bounds.Centre.X) / bounds.Width);
        vertex.Position = bounds.Centre + new Vector2(outwards * sine, (outwards * cosine) - radius);
    }
}
