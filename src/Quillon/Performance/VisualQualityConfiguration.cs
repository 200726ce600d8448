namespace Quillon;

/// <summary>A setting of the picture for one quality of a feature.</summary>
public abstract class VisualQualityConfiguration
{
    private readonly QualityLevel m_qualityLevel = QualityLevel.Medium;

    public QualityLevel QualityLevel => m_qualityLevel;

    public abstract void Apply();
}

/// <summary>Chooses one of the engine's presets by its name.</summary>
public sealed class EngineQualityConfiguration : VisualQualityConfiguration
{
    private readonly string m_engineQualitySetting = "Medium";

    public override void Apply()
    {
        int preset = Quality.Presets.FindIndex(preset => preset.Name == m_engineQualitySetting);
        if (preset < 0)
        {
            QXOutput.LogError($"Quality setting \"{m_engineQualitySetting}\" not found, please check available names in engine QualityPresets");
        }
        Quality.Select(preset);
    }
}

/// <summary>So many pictures a second at most; 0 leaves that to the display.</summary>
public sealed class FramerateConfiguration : VisualQualityConfiguration
{
    private readonly int m_targetFramerate = 60;

    public override void Apply() => Quality.TargetFrameRate = m_targetFramerate;
}

/// <summary>Draws the world smaller than it is shown.</summary>
public sealed class ResolutionScaleConfiguration : VisualQualityConfiguration
{
    private readonly float m_resolutionScale = 1;

    public override void Apply() => Quality.ResolutionScale = m_resolutionScale;
}
