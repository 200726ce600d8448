namespace Corvane.Race.Presentation;

/// <summary>Makes an effect as large as the racer that shows it needs it.</summary>
public sealed class ParticleScaleOverride : Component
{
    private readonly ParticleSystem[] m_PFXList = [];
    private readonly TrailRenderer[] m_TrailList = [];

    /// <summary>Sizes are always measured from the authored ones, so that using an effect again does not change it.</summary>
    public void Apply(float scale)
    {
        foreach (ParticleSystem system in m_PFXList)
        {
            if (system != null)
            {
                system.Transform.LocalScale = new Vector3(scale);
            }
        }
        foreach (TrailRenderer trail in m_TrailList)
        {
            if (trail != null)
            {
                trail.WidthMultiplier = scale;
            }
        }
    }
}
