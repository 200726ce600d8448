using Corvane.Input.Navigation;
using Corvane.Input.Steering;
using Corvane.Localisation;
using Corvane.Race;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Asks whether to leave a race that does not wait: it goes on behind the question, and answers it when the player is through.</summary>
public sealed class EndRunDialog : RaceDialog
{
    /// <summary>What leaving costs.</summary>
    public Bindable<string> Explanation { get; } = new("");

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        Explanation.Value = StringTable.GetString(SessionManager.CurrentSession?.RaceMode == RaceMode.TimeTrial1P ? "BODY_END_TRIAL" : "BODY_END_RUN");
        QXEventDispatch.RegisterInterest("OnRacerFinishedRace", this);
        ControlSystemManager.Instance.OrNull()?.AllowSteering(false);
        AtHide(GoOn);
    }

    public override void Action_OnGameResume() => ParentPage.Close();

    /// <summary>A mouse that has answered steers again, and is not seen on the road.</summary>
    private static void GoOn()
    {
        ControlSystemManager.Instance.OrNull()?.AllowSteering(true);
        if (GameFlow.Instance is { RaceInProgress: true } && SessionManager.CurrentSession is { LocalPlayer.FinishedRace: false } && QXInputModule.Current is { } module)
        {
            module.HardwareCursorVisibility = false;
        }
    }

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (sessionIndex == RaceScene.Session.PlayerIndex)
        {
            Action_OnGameResume();
        }
    }
}
