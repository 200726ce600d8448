namespace Quillon;

/// <summary>Draws the world smaller than it is shown.</summary>
public sealed class ResolutionScaleConfiguration : VisualQualityConfiguration
{
    private readonly float m_resolutionScale = 1;

    public override void Apply() => Quality.ResolutionScale = m_resolutionScale;
}
