using Corvane.Input.Steering;
using Corvane.Race.Net;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Race;

/// <summary>Asks whether to leave a race that does not wait: it goes on behind the question, and answers it when the player is through.</summary>
public sealed class EndRunDialog : RaceDialog
{
    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        QXEventDispatch.RegisterInterest("OnRacerFinishedRace", this);
        ControlSystemManager.Instance.OrNull()?.AllowSteering(false);
        AtHide(static () => ControlSystemManager.Instance.OrNull()?.AllowSteering(true));
    }

    public override void Action_OnGameResume() => ParentPage.Close();

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (sessionIndex == SessionManager.CurrentSession?.PlayerIndex)
        {
            Action_OnGameResume();
        }
    }
}
