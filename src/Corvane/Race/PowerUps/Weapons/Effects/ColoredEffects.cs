namespace Corvane.Race.PowerUps;

/// <summary>Colours that run from the first to the last while a weapon lasts, others for one that has a target.</summary>
public abstract class ColoredEffect
{
    private readonly Colour m_startIdleColor = Colour.White;
    private readonly Colour m_endIdleColor = Colour.White;
    private readonly Colour m_startHitColor = Colour.White;
    private readonly Colour m_endHitColor = Colour.White;

    public abstract void Disperse(bool hasTarget, float progress);

    protected Colour GetEffectColor(bool hasTarget, float progress) =>
        hasTarget ? Colour.Lerp(m_startHitColor, m_endHitColor, progress) : Colour.Lerp(m_startIdleColor, m_endIdleColor, progress);
}

/// <summary>Colours particles that are thrown out from now on.</summary>
public sealed class ColoredParticleEffect : ColoredEffect
{
    private readonly ParticleSystem[] m_pfx = [];

    public override void Disperse(bool hasTarget, float progress) => Array.ForEach(m_pfx, particles => particles.StartColour = GetEffectColor(hasTarget, progress));
}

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
