using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

public partial class Character
{
    /// <summary>Asks for a power-up; refused while the racer has no free slot.</summary>
    public bool CollectPowerup(out bool secondary) => Params.CanCollectPowerup(out secondary) && !IsFinished;

    /// <summary>The racer runs into something in its way; false when that does not touch it.</summary>
    public bool TakeObstacleHit(ObstacleCollision.Density density, CharacterEffectType effectType)
    {
        QXEventDispatch.GenerateEvent("CharacterHit", CharacterSessionIndex, (Glimlet)0, density);
        Params.TriggerHit(density);
        ActivateEffect(effectType, true);
        return true;
    }

    public override void CollectRing()
    {
        Params.CollectRing();
        ActivateEffect(CharacterEffectType.CharacterRingPickup, true);
    }

    /// <summary>Fires what the racer holds, if it holds something.</summary>
    public void TriggerPowerup()
    {
    }

    /// <summary>Takes a power-up from a team-mate.</summary>
    public void GiftPowerup(Glimlet powerup, int count, int giverIndex)
    {
    }
}
