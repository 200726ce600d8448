using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Race;

/// <summary>A dialog over the race, from which the player goes on or leaves. It goes with the race, however that ends, and makes way for the results.</summary>
public abstract class RaceDialog : GuiPageContent
{
    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        QXEventDispatch.RegisterInterest(EventNames.EndRunning, this);
        AtHide(() => QXEventDispatch.UnregisterAllInterests(this));
    }

    public override void OnBack() => Action_OnGameResume();

    public abstract void Action_OnGameResume();

    public void Action_OnQuitGame()
    {
        AudioListener.Paused = false;
        GameFlow.Instance!.LeaveRace(playerAbandonedRace: true);
    }

    /// <summary>Whoever pauses right before the line may be through before the dialog is there.</summary>
    protected override void Update()
    {
        if (ParentPage.IsShowing && SessionManager.CurrentSession is { CurrentRunData.LocalPlayerPositionData: not null })
        {
            Action_OnGameResume();
        }
    }

    protected void Event_EndRunning() => ParentPage.Close();
}
