using Corvane.Meta.Economy;
using Corvane.Race.Net;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Race;

/// <summary>Notes for crash reports how far the reward of a race is, and, once the results are closed, tells the menus where a box that the team has won belongs.</summary>
public sealed class RaceRewardFlow : GuiPageContent
{
    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        if (SessionManager.LastRace is { IsComplete: true })
        {
            Event_OnRaceResultUpdateReceived();
        }
        else
        {
            QXEventDispatch.RegisterInterest(EventNames.OnRaceResultUpdateReceived, this);
        }
        QXEventDispatch.RegisterInterest(EventNames.OnRaceResultVisualsComplete, this);
        Note("Has finished loading, starting flow");
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private static void Note(string place) => QXEngineCore.Instance.OrNull()?.CustomKeyString("Race Reward Page", place);

    private void Event_OnRaceResultUpdateReceived() => Note("Received race result update");

    private void Event_OnRaceResultVisualsComplete()
    {
        if (SessionManager.LastRace is { HasReward: true, HasTeamWon: true } race)
        {
            ChestsManager.PendingVictoryChestSlot = race.PlaceForBox;
        }
    }
}
