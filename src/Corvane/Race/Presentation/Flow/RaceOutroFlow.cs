using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Stages the racers from the moment in which the player is through until the results have been seen.</summary>
public sealed class RaceOutroFlow : RaceEventFlow
{
    protected override CharacterBase.VisibleFlag VisibleFlag => CharacterBase.VisibleFlag.Outro;

    protected override void Start()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnEnterStarting, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterRaceRewards, this);
    }

    private void Event_OnEnterStarting() => InitFlow();

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (sessionIndex == RaceScene.Session.PlayerIndex)
        {
            StartFlow();
        }
    }

    private void Event_OnEnterRaceRewards() => IsActive = false;
}
