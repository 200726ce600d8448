namespace Corvane.Platform;

/// <summary>Calls what its scene names when a feature is shown here.</summary>
public sealed class FeatureSpecificEvent : Component
{
    private readonly SupportedFeatures.FeatureType m_requiredFeature;
    private readonly EngineEvent m_event = new();

    public void Evaluate()
    {
        if (SupportedFeatures.IsFeatureSupported(m_requiredFeature))
        {
            m_event.Invoke();
        }
    }

    protected override void Awake() => Evaluate();
}
