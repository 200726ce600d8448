namespace Corvane.Ui.Kit;

/// <summary>Puts an edge around a graphic: copies of it in one colour, in a ring behind it.</summary>
public sealed class AdvancedOutline : AdvancedShadow
{
    private readonly int m_vertexMultiplier = 4;

    /// <summary>Turns the ring, in steps from one copy to the next.</summary>
    private readonly float m_offsetScaler;

    protected override void Change(UiMesh mesh)
    {
        var ways = new Vector2[Math.Max(0, m_vertexMultiplier)];
        for (int i = 0; i < ways.Length; i++)
        {
            (float sine, float cosine) = MathF.SinCos((m_offsetScaler + i) * MathF.Tau / ways.Length);
            ways[i] = new Vector2(sine, cosine) * Vector2.Abs(EffectDistance);
        }
        AddBehind(mesh, ways);
    }
}
