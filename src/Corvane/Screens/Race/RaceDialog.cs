using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Race;

/// <summary>A dialog over the race, from which the player goes on or leaves. It goes with the race, however that ends.</summary>
public abstract class RaceDialog : GuiPageContent
{
    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        QXEventDispatch.RegisterInterest("EndRunning", this);
        AtHide(() => QXEventDispatch.UnregisterAllInterests(this));
    }

    public override void OnBack() => Action_OnGameResume();

    public abstract void Action_OnGameResume();

    public void Action_OnQuitGame()
    {
        AudioListener.Paused = false;
        GameFlow.Instance!.LeaveRace(playerAbandonedRace: true);
    }

    protected void Event_EndRunning() => ParentPage.Close();
}
