using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Shows how fast the player's racer is.</summary>
public sealed class SpeedReadout : Component
{
    private readonly Text m_text = null!;

    /// <summary>Whole numbers: tenths would only flicker.</summary>
    protected override void Update()
    {
        float speed = RaceCharactersManager.Instance.OrNull()?.Player.OrNull()?.CurrentSpeed ?? 0;
        m_text.Write($"{(int)(speed * Data.GameDefinitionsLoader.RaceSettings.Settings.UiSpeedMultiplier)}");
    }
}
