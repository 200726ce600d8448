using Corvane.Platform;

namespace Corvane.Race.Presentation;

/// <summary>How finely trails are drawn at each quality.</summary>
public sealed class ProceduralTrailQualityConfig : DataAsset
{
    private readonly CaptureQualityConfig[] m_captureQualityConfigs = [];

    public IReadOnlyList<CaptureQualityConfig> CaptureQualityConfigs => m_captureQualityConfigs;

    /// <summary>The first entry for a quality, or an empty one.</summary>
    public CaptureQualityConfig GetCaptureQualityConfig(SupportedFeatures.UserDefinedQualitySetting quality) =>
        m_captureQualityConfigs.Find(quality, static (config, quality) => config.QualitySetting == quality) ?? new CaptureQualityConfig();

    public sealed class CaptureQualityConfig
    {
        public SupportedFeatures.UserDefinedQualitySetting QualitySetting { get; set; }

        /// <summary>How many places of the trail are kept.</summary>
        public int CaptureCount { get; set; }
    }
}
