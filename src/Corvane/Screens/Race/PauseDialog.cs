using Corvane.Screens.Flow;

namespace Corvane.Screens.Race;

/// <summary>Asks the player of a paused race how to go on.</summary>
public sealed class PauseDialog : RaceDialog
{
    public override void Action_OnGameResume()
    {
        ParentPage.Close();
        AudioListener.Paused = false;
        QXEventDispatch.GenerateEvent("OnStartRaceCountdown", true);
        QXEventDispatch.GenerateEvent("HideCursor");
    }

    public void Action_OnRestartRace()
    {
        AudioListener.Paused = false;
        GameFlow.Instance!.RestartRace();
    }
}
