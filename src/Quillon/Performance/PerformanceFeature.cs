namespace Quillon;

/// <summary>A value for each quality of a feature, as a scene or asset gives them.</summary>
public sealed class PerformanceFeature<T>
{
    private readonly SystemRef<ScalablePerformance> m_scalablePerformanceRef = ProcessManager.GetSystemRef<ScalablePerformance>();
    private readonly ScalableFeature? m_scalableFeature = null;
    private readonly List<QualityAttributes> m_qualityAttributes = [];

    public readonly record struct QualityAttributes(QualityLevel QualityLevel, T QualitySetting);

    /// <summary>The value for the profile in force, if both say something about the feature.</summary>
    public bool TryGet(out T? qualitySetting)
    {
        PerformanceProfile? profile = m_scalablePerformanceRef.GetSafe().OrNull()?.ActiveProfile;
        QualityLevel? level = m_scalableFeature == null ? null : profile.OrNull()?.GetAttribute(m_scalableFeature)?.Level;
        int place = m_qualityAttributes.FindIndex(attributes => attributes.QualityLevel == level);
        qualitySetting = place < 0 ? default : m_qualityAttributes[place].QualitySetting;
        return place >= 0;
    }
}
