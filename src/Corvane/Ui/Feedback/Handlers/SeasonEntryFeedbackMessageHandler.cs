using Corvane.Localisation;
using Corvane.Meta.Progress;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Tells how many races the season still wants, each time that some of them are done, as soon as toasts can be seen.</summary>
public sealed class SeasonEntryFeedbackMessageHandler : Component
{
    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnSeasonDataIngested, this);
        Event_OnSeasonDataIngested();
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnSeasonDataIngested()
    {
        if (SeasonManager.Instance.OrNull()?.CurrentSeasonProgressSnapshot is not { Delta: > 0 } progress || !SeasonManager.HasPlayerEnteredSeason)
        {
            return;
        }
        FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(new ProgressFeedbackMessage(FeedbackMessageTypes.SeasonProgress)
        {
            Title = StringTable.GetString("FEEDBACK_SEASON_RACES"),
            Icon = Engine.Resources.Load<Sprite>("chest_season"),
            Before = progress.SnapshottedSeasonProgress,
            After = progress.CurrentSeasonProgress,
            Requirement = Season.SeasonProgressRequirement,
        });
        progress.Reset();
    }
}
