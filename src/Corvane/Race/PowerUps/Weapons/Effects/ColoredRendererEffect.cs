namespace Corvane.Race.PowerUps;

/// <summary>Gives a renderer a material for a weapon with or without a target, and a colour of its own.</summary>
public sealed class ColoredRendererEffect : ColoredEffect
{
    private readonly Renderer? m_renderer;
    private readonly string m_rendererColorField = "_color";
    private readonly Material? m_idleMaterial;
    private readonly Material? m_hitMaterial;
    private readonly PropertyBlock m_propertyBlock = new();

    public override void Disperse(bool hasTarget, float progress)
    {
        if (m_renderer == null)
        {
            return;
        }
        m_renderer.SharedMaterial = hasTarget ? m_hitMaterial : m_idleMaterial;
        m_propertyBlock.SetColour(m_rendererColorField, GetEffectColor(hasTarget, progress));
        m_renderer.SetPropertyBlock(m_propertyBlock);
    }
}
