using Corvane.Data;
using Corvane.Data.Profile;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Tells how far the player has come on the long ways to rewards, at the points that are worth it, as soon as toasts can be seen.</summary>
public sealed class ProgressionRewardFeedbackMessageHandler : Component
{
    /// <summary>Shares of the way from one reward to the next; none for every step.</summary>
    private readonly float[] m_displayThresholds = [];

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest("PlayerStateIngestUpdateComplete", this);
        Event_PlayerStateIngestUpdateComplete();
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_PlayerStateIngestUpdateComplete()
    {
        foreach ((ProgressionReward reward, int delta) in ProcessManager.GetSystemSafe<ProgressionRewardManager>()?.TakeProgressionRewardToasts(m_displayThresholds) ?? [])
        {
            Tell(ProgressionRewardDefinition.Get(reward)!, ProgressionRewardManager.GetProgressionRewardProgress(reward), delta);
        }
    }

    /// <summary>Of several stages that were reached at once, the last one counts.</summary>
    private static void Tell(ProgressionRewardDefinition goal, int progress, int delta)
    {
        int stage = Math.Max(0, goal.Requirements.Count(requirement => requirement <= progress) - 1);
        IProfileItemDefinition? won = progress >= goal.Requirements[stage] ? GetItem(goal.RewardBundle) : null;
        FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(new ProgressFeedbackMessage(FeedbackMessageTypes.ProgressionRewardProgress)
        {
            Title = won is null ? goal.Describe(stage, isVerbose: false) : StringTable.GetString("LABEL_GOAL_REACHED", StringTable.GetString(won.Name)),
            Icon = GetItem(goal.RewardBundle)?.Picture.Asset<Sprite>().OrNull() ?? Engine.Resources.Load<Sprite>("icon_profile"),
            Before = goal.ConvertDisplayData(progress - delta),
            After = goal.ConvertDisplayData(progress),
            Requirement = goal.ConvertDisplayData(goal.Requirements[stage]),
        });
    }

    private static IProfileItemDefinition? GetItem(StoreBundles reward) => StoreBundleDefinition.Get(reward)?.ResourceChanges is { } changes
        && changes.ProfileBadges.Concat(changes.ProfileItems).Concat(changes.ProfileTitles).FirstOrDefault()?.ProfileItem is { } item ? ProfileItemDefinition.Get(item) : null;
}
