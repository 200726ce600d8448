namespace Corvane.Ui.Kit;

/// <summary>Lets a graphic lean around its middle.</summary>
public sealed class Skew : VertexEffect
{
    /// <summary>How far it goes to the side for each unit of height, and up for each unit of width.</summary>
    private readonly Vector2 m_skew;

    protected override void Change(ref UiVertex vertex, Rect bounds)
    {
        Vector2 fromMiddle = vertex.Position - bounds.Centre;
        vertex.Position += new Vector2(fromMiddle.Y * m_skew.X, fromMiddle.X * m_skew.Y);
    }
}
