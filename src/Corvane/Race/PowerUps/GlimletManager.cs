using Corvane.Race.Simulation;

namespace Corvane.Race.PowerUps;

/// <summary>The player's power-up cards, and the door through which racers fire what they hold.</summary>
public sealed partial class GlimletManager : ComponentSingleton<GlimletManager>
{
    /// <summary>Fires the power-up that a racer holds, if it holds one.</summary>
    public void TriggerPowerup(Character character) => character.TriggerPowerup(out _, out _);
}
