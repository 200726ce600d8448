namespace Quillon;

/// <summary>A setting of the picture for one quality of a feature.</summary>
public abstract class VisualQualityConfiguration
{
    private readonly QualityLevel m_qualityLevel = QualityLevel.Medium;

    public QualityLevel QualityLevel => m_qualityLevel;

    public abstract void Apply();
}
