using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Tells how many races the season still wants, each time one of them is done.</summary>
public sealed class SeasonEntryFeedbackMessageHandler : Component
{
    /// <summary>Kept while races are driven, in which there is no such component.</summary>
    private static (int Season, int Progress) s_told;

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest("PlayerStateIngestUpdateComplete", this);
        Event_PlayerStateIngestUpdateComplete();
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_PlayerStateIngestUpdateComplete()
    {
        SeasonState season = PlayerStateManager.Instance!.LocalPlayerState.SeasonStates.Current;
        (int Season, int Progress) before = s_told, now = (season.Season, season.Progress);
        int requirement = DataManager.GameDefinitions?.GlobalSettings?.SeasonProgressRequirement ?? 0;
        s_told = now;
        if (now.Season == before.Season && now.Progress > before.Progress && before.Progress < requirement && SeasonManager.HasPlayerEnteredSeason)
        {
            FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(new ProgressFeedbackMessage(FeedbackMessageTypes.SeasonProgress)
            {
                Title = StringTable.GetString("FEEDBACK_SEASON_RACES"),
                Icon = Engine.Resources.Load<Sprite>("chest_season"),
                Before = before.Progress,
                After = now.Progress,
                Requirement = requirement,
            });
        }
    }
}
