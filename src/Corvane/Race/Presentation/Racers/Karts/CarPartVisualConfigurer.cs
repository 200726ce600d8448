using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Lets a piece of a kart look as its owner does at the moment: as a rival's, golden, locked, or as a ghost's.</summary>
public sealed class CarPartVisualConfigurer : Component
{
    private const string HighlightStrengthPropertyID = "_highlightStrength";

    private readonly VisualConfiguration m_visualConfiguration = new();

    /// <summary>The materials that the renderers had in the beginning; a renderer without one wears the colours of its mesh.</summary>
    private readonly Dictionary<Renderer, Material?> m_rendererMaterialData = [];
    private readonly PropertyBlock m_highlight = new();
    private VariantConfiguration? m_initialConfiguration;

    public enum Variant { Default, Opponent, Golden, Locked, Mossveil }

    /// <summary>Adds a renderer that was made later than the piece.</summary>
    public void AddTarget(Renderer renderer) => m_visualConfiguration.TargetRenderers.Add(renderer);

    /// <summary>Chooses how the piece looks as long as nothing else is asked for. Its renderers must still have their first materials.</summary>
    public void Initialise(Character character)
    {
        Variant variant = SessionManager.CurrentSession is not null && character.IsOpponent ? Variant.Opponent
            : character.AreAllCarPartsGold() ? Variant.Golden : Variant.Default;
        foreach (Renderer renderer in m_visualConfiguration.TargetRenderers)
        {
            m_rendererMaterialData[renderer] = renderer.SharedMaterial;
        }
        m_initialConfiguration = Find(variant) ?? new VariantConfiguration();
        ResetVariant();
    }

    /// <summary>Changes the materials that the configuration names; the others stay as they are.</summary>
    public void ApplyConfiguration(VariantConfiguration configuration)
    {
        foreach ((Renderer renderer, Material? first) in m_rendererMaterialData)
        {
            if (renderer != null && configuration.Find(first) is { } swap)
            {
                renderer.SharedMaterial = swap.ReplacementMaterial;
            }
        }
    }

    public void SetVariant(Variant variant)
    {
        if (Find(variant) is { } configuration)
        {
            ApplyConfiguration(configuration);
        }
    }

    public void ResetVariant()
    {
        if (m_initialConfiguration is null)
        {
            Log.Error("Attempted to reset variant without an initial configuration set, make sure the visual configurer has been initialised.");
            return;
        }
        foreach ((Renderer renderer, Material? first) in m_rendererMaterialData)
        {
            if (renderer != null)
            {
                renderer.SharedMaterial = first;
            }
        }
        ApplyConfiguration(m_initialConfiguration);
    }

    /// <summary>Lights the piece up, and nothing else that has the same material.</summary>
    public void SetHighlightStrength(float strength)
    {
        m_highlight.SetFloat(HighlightStrengthPropertyID, strength);
        foreach (Renderer renderer in m_visualConfiguration.TargetRenderers)
        {
            renderer.OrNull()?.SetPropertyBlock(strength > 0 ? m_highlight : null);
        }
    }

    private VariantConfiguration? Find(Variant variant) =>
        m_visualConfiguration.VariantConfigurations.Find(variant, static (configuration, variant) => configuration.Variant == variant);

    public sealed class VisualConfiguration
    {
        public List<Renderer> TargetRenderers { get; set; } = [];

        public VariantConfiguration[] VariantConfigurations { get; set; } = [];
    }

    public sealed class VariantConfiguration
    {
        public Variant Variant { get; set; }

        public MaterialSwap[] MaterialSwaps { get; set; } = [];

        /// <summary>What a renderer wears in place of a material, or null.</summary>
        internal MaterialSwap? Find(Material? material) => MaterialSwaps.Find(material, static (swap, material) => swap.TargetMaterial == material);
    }

    /// <summary>What a renderer wears in place of its first material; without a target it is for those that have none.</summary>
    public sealed class MaterialSwap
    {
        public Material? TargetMaterial { get; set; }

        public Material? ReplacementMaterial { get; set; }
    }
}
