namespace Corvane.Platform;

/// <summary>Takes its object out of the scene when a feature is not shown here.</summary>
public sealed class SceneObjectDestroyer : Component
{
    private readonly SupportedFeatures.FeatureType m_requiredFeature;

    /// <summary>Also right for an object that has not been woken yet.</summary>
    public void Evaluate()
    {
        if (!SupportedFeatures.IsFeatureSupported(m_requiredFeature))
        {
            Destroy(SceneObject);
        }
    }

    protected override void Awake() => Evaluate();
}
