using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Brings the racers to the grid, from the end of loading until the race begins or the player hurries on.</summary>
public sealed class RaceIntroFlow : RaceEventFlow
{
    protected override CharacterBase.VisibleFlag VisibleFlag => CharacterBase.VisibleFlag.Intro;

    protected override void Start()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnEnterStarting, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRaceReadyToStart, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRaceIntroEnded, this);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterRunning, this);
    }

    private void Event_OnEnterStarting()
    {
        HideRacers();
        InitFlow();
    }

    private void Event_OnRaceReadyToStart()
    {
        if (IsActive)
        {
            StartFlow();
        }
    }

    private void Event_OnRaceIntroEnded() => StopFlow();

    private void Event_OnEnterRunning() => StopFlow();
}
