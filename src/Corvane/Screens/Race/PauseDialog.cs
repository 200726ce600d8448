using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Asks the player of a paused race how to go on.</summary>
public sealed class PauseDialog : RaceDialog
{
    /// <summary>A run against the clock does not wait for the player.</summary>
    public Bindable<bool> ClockRunsOn { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        ClockRunsOn.Value = SessionManager.CurrentSession?.RaceMode == RaceMode.TimeTrial1P;
    }

    /// <summary>Whoever was driving all the time steers again at once, and whoever is through has nothing to begin; a race that stood still counts the player in.</summary>
    public override void Action_OnGameResume()
    {
        ParentPage.Close();
        AudioListener.Paused = false;
        if (ClockRunsOn || SessionManager.CurrentSession is { LocalPlayer.FinishedRace: true })
        {
            QXEventDispatch.GenerateEvent(EventNames.OnFinishedRaceCountdown);
        }
        else
        {
            QXEventDispatch.GenerateEvent(EventNames.OnStartRaceCountdown, true);
        }
        QXEventDispatch.GenerateEvent(EventNames.HideCursor);
    }

    public void Action_OnRestartRace()
    {
        AudioListener.Paused = false;
        GameFlow.Instance!.RestartRace();
    }
}
