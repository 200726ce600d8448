using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>For races that teach: lets racers fire what they hold, whether they want to or not.</summary>
public sealed class InputForceTrigger : RacerTrigger
{
    private readonly bool m_forcePowerup;
    private readonly TriggerCharacterFilter m_filter = new();

    public override void Trigger(Character character)
    {
        if (m_forcePowerup && m_filter.AffectsCharacter(character))
        {
            WeaponManager.TriggerPowerup(character);
        }
    }
}
