namespace Corvane.Platform;

/// <summary>Lets a scene differ between builds: it calls what the scene names when the build has a feature, or when it lacks it.</summary>
public sealed class FeatureConfigurationCallback : Component
{
    private readonly FeatureConfiguration.BuildFeature m_feature;
    private readonly bool m_invert;
    private readonly EngineEvent m_onFeaturedDetected = new();

    public void Evaluate()
    {
        if (FeatureConfiguration.GetFeatureConfigurationAsset().OrNull() is { } configuration && configuration.BuildFeatures.Contains(m_feature) != m_invert)
        {
            m_onFeaturedDetected.Invoke();
        }
    }

    protected override void Awake() => Evaluate();
}
