using System.Globalization;
using Corvane.Data;
using Corvane.Data.Profile;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Profile;
using Corvane.Meta.Progress;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Tells how far the player has come on the long ways to rewards, at the points that are worth it, as soon as toasts can be seen.</summary>
public sealed class ProgressionRewardFeedbackMessageHandler : Component
{
    /// <summary>What a reward is called stands out from what it is.</summary>
    private const string SubtitleColour = "FFC928";

    /// <summary>Shares of the way from one reward to the next; none for every step.</summary>
    private readonly float[] m_displayThresholds = [];

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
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

    /// <summary>Of several stages that were reached at once, the last one counts; without any, the one that lies ahead.</summary>
    private static void Tell(ProgressionRewardDefinition goal, int progress, int delta)
    {
        int stage = Math.Max(goal.Requirements.Count(needed => needed <= progress) - 1, goal.Requirements.Count(needed => needed <= progress - delta));
        FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(Describe(goal, stage, progress - delta, progress));
    }

    /// <summary>A stage, with the one behind it if the progress leads on.</summary>
    private static ProgressFeedbackMessage Describe(ProgressionRewardDefinition goal, int stage, int before, int after)
    {
        int requirement = goal.Requirements[stage];
        IProfileItemDefinition? item = GetItem(goal.RewardBundle);
        ProfileBadgeTierDefinition? tier = item is ProfileBadgeDefinition ? PlayerProfileManager.OrderedBadgeTiers.ElementAtOrDefault(stage + 1) : null;
        Sprite? picture = item?.Picture.Asset<Sprite>().OrNull() ?? Engine.Resources.Load<Sprite>("icon_profile");
        return new ProgressFeedbackMessage(FeedbackMessageTypes.ProgressionRewardProgress)
        {
            Title = NameOf(goal.RewardBundle, item, tier),
            Description = goal.Describe(stage, isVerbose: false),
            Icon = tier is null ? picture : tier.Background.Asset<Sprite>(),
            Emblem = tier is null ? null : picture,
            Before = goal.ConvertDisplayData(before),
            After = goal.ConvertDisplayData(after),
            Requirement = goal.ConvertDisplayData(requirement),
            Next = after > requirement && stage + 1 < goal.Requirements.Count ? Describe(goal, stage + 1, requirement, after) : null,
        };
    }

    /// <summary>What kind of thing a reward is and what it is called; of a badge its name and its tier.</summary>
    private static string NameOf(StoreBundles reward, IProfileItemDefinition? item, ProfileBadgeTierDefinition? tier)
    {
        StoreBundleDefinition? bundle = StoreBundleDefinition.Get(reward);
        Strings name = item?.Name ?? bundle?.NameStringID ?? Strings.NONE;
        (Strings kind, Strings own) = tier is not null ? (name, tier.Name) : (bundle?.StoreBundleContent is [{ } first, ..] ? first.CategoryName : Strings.NONE, name);
        return StringTable.GetString(Strings.LABEL_TITLE_COLOUR_DESCRIPTION_FORMAT, StringTable.GetString(kind).ToUpper(CultureInfo.CurrentCulture), SubtitleColour, StringTable.GetString(own));
    }

    private static IProfileItemDefinition? GetItem(StoreBundles reward) => StoreBundleDefinition.Get(reward)?.ResourceChanges is { } changes
        && changes.ProfileBadges.Concat(changes.ProfileItems).Concat(changes.ProfileTitles).FirstOrDefault()?.ProfileItem is { } item ? ProfileItemDefinition.Get(item) : null;
}
