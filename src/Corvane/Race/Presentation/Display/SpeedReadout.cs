using Corvane.Race.Simulation;
using Quillon.Texts;

namespace Corvane.Race.Presentation;

/// <summary>Shows how fast the player's racer is.</summary>
public sealed class SpeedReadout : Component
{
    private readonly Text m_text = null!;
    private readonly CachedInt m_speed = new();

    /// <summary>Whole numbers: tenths would only flicker.</summary>
    protected override void Update()
    {
        m_text.Content = m_speed.GetString((int)((RaceCharactersManager.Instance.OrNull()?.Player.OrNull()?.CurrentSpeed ?? 0) * Data.GameDefinitionsLoader.RaceSettings.Settings.UiSpeedMultiplier));
    }
}
