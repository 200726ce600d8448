using Tarvo.Enums;

namespace Corvane.Race.Simulation;

public partial class Character
{
    /// <summary>Fires what the racer holds, if it holds something.</summary>
    public void TriggerPowerup()
    {
    }

    /// <summary>Takes a power-up from a team-mate.</summary>
    public void GiftPowerup(Glimlet powerup, int count, int giverIndex)
    {
    }
}
