/*
 * Pairs renderers with the material each wears while one effect is on and the material it wears
 * otherwise. Initialise has to run before anything is swapped, since it takes what the renderer
 * wears at that moment as the base.
 */
namespace Corvane.Race.Presentation;

/// <summary>What a racer wears while an effect is on it.</summary>
public sealed class CharacterMaterialEffectComponent
{
    private readonly Type m_effect;
    private readonly List<MeshMaterial> m_materials = [];
    private readonly CarPartVisualConfigurer.Variant m_carPartVariant;

    public enum Type { GlimletGhostEffect }

    public Type Effect => m_effect;

    public List<MeshMaterial> Materials => m_materials;

    public CarPartVisualConfigurer.Variant CarPartVariant => m_carPartVariant;

    public void Initialise() => m_materials.ForEach(material => material.Initialise());

    /// <summary>What one renderer wears.</summary>
    public sealed class MeshMaterial
    {
        private readonly Renderer? m_renderer;
        private readonly Material? m_materialSwap;

        public Renderer? Renderer => m_renderer;

        /// <summary>What it wears otherwise.</summary>
        public Material? MaterialBase { get; private set; }

        public Material? MaterialSwap => m_materialSwap;

        public bool IsValid => m_renderer != null && m_materialSwap != null;

        /// <summary>
        /// A call while the swap is worn would make the swap the base. Without a renderer the base
        /// becomes null.
        /// </summary>
        public void Initialise() => MaterialBase = m_renderer.OrNull()?.SharedMaterial;
    }
}
