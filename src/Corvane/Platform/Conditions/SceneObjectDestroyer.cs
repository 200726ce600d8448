namespace Corvane.Platform;

/// <summary>Takes its object out of the scene when a feature is not shown here.</summary>
public sealed class SceneObjectDestroyer : Component
{
    private readonly SupportedFeatures.FeatureType m_requiredFeature;

    /// <summary>In a template, which nobody wakes, the object goes at once, so that no copy has it.</summary>
    public void Evaluate()
    {
        if (SupportedFeatures.IsFeatureSupported(m_requiredFeature))
        {
            return;
        }
        if (SceneObject.ActiveInHierarchy)
        {
            Destroy(SceneObject);
        }
        else
        {
            DestroyImmediate(SceneObject);
        }
    }

    protected override void Awake() => Evaluate();
}
