namespace Corvane.Race.Presentation;

/// <summary>Lets the texture of a surface flow, like water or a moving belt: for courses with textures, since most surfaces have only colours.</summary>
public sealed class UVScroller : Component
{
    /// <summary>In sizes of the texture a second.</summary>
    private readonly Vector2 m_uvAnimationRate;
    private Vector2 m_uvOffset;

    protected override void LateUpdate()
    {
        m_uvOffset += m_uvAnimationRate * Time.Delta;
        m_uvOffset -= new Vector2(MathF.Floor(m_uvOffset.X), MathF.Floor(m_uvOffset.Y));        // large numbers would let it flow in jerks
        if (GetComponent<Renderer>() is { IsActiveAndEnabled: true } surface)
        {
            surface.Material.TextureOffset = m_uvOffset;
        }
    }
}
