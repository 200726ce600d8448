/*
 * Finds the preset by its exact name and hands its position in the engine's list to
 * Quality.Select, so the list may be reordered but a renamed preset is no longer found.
 */
namespace Quillon;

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
