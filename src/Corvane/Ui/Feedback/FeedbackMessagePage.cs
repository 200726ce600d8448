using Corvane.Ui.Framework;

namespace Corvane.Ui.Feedback;

/// <summary>Toasts over the menus. Races have toasts of their own.</summary>
public sealed class FeedbackMessagePage : GuiPageContent
{
    protected override void OnEnable() => QXEventDispatch.RegisterInterest(EventNames.OnStartRaceCountdown, this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnStartRaceCountdown(bool fixedTime) => ParentPage.Close();
}
