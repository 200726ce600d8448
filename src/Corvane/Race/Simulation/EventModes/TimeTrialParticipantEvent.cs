using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Gives a racer in a time trial a speed boost at the start and for each lap.</summary>
public sealed class TimeTrialParticipantEvent(Character owner) : CharacterModifierEvent(owner)
{
    protected override bool OnStart()
    {
        if (!Owner.IsLocal)
        {
            return false;
        }
        QXEventDispatch.RegisterInterest(EventNames.StartRunning, this);
        RaceScene.Rules.OnLapCompleted += OnLapCompleted;
        return true;
    }

    protected override void OnStop()
    {
        base.OnStop();
        RaceManager.Instance?.OnLapCompleted -= OnLapCompleted;
    }

    private void Event_StartRunning() => Owner.CollectMagnetisedWeapon(Glimlet.BoostSpeed);

    private void OnLapCompleted(int lapsRemaining) => Owner.CollectMagnetisedWeapon(Glimlet.BoostSpeed);
}
