using Corvane.Platform;

namespace Corvane.Race.Presentation;

/// <summary>Takes the particles of its object away where the chosen quality has none of their kind.</summary>
public sealed class ParticleInhibitor : Component
{
    private readonly SupportedFeatures.FeatureType m_feature = SupportedFeatures.FeatureType.HighEndParticles;

    protected override void Awake()
    {
        if (!SupportedFeatures.IsFeatureSupported(m_feature))
        {
            Destroy(GetComponent<ParticleSystem>());
            Destroy(this);
        }
    }
}
