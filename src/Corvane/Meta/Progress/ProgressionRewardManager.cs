using Corvane.Backend.Player;
using Corvane.Data.Rewards;
using Tarvo.Enums;

namespace Corvane.Meta.Progress;

/// <summary>Knows how far the player has come on the long ways to rewards, and which steps are worth a word.</summary>
public sealed class ProgressionRewardManager : ISystem
{
    public ProgressionRewardManager()
    {
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ => QXEventDispatch.RegisterInterest(EventNames.OnProgressionRewardDataIngested, this));
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => QXEventDispatch.UnregisterAllInterests(this));
    }

    /// <summary>The progress that the player has not been told of yet.</summary>
    public Dictionary<ProgressionReward, int> ProgressionRewardDeltaLookup { get; } = [];

    public static int GetProgressionRewardProgress(ProgressionReward reward) => GetProgressionRewardState(reward)?.Progress ?? 0;

    public static int GetProgressionRewardCompletedTiers(ProgressionReward reward) => GetProgressionRewardState(reward)?.CompletedTiers ?? 0;

    public static bool IsProgressionRewardCompleted(ProgressionReward reward) =>
        ProgressionRewardDefinition.Get(reward) is { } definition && GetProgressionRewardCompletedTiers(reward) >= definition.Requirements.Count;

    /// <summary>What has to be completed first is completed, or there is no such thing.</summary>
    public static bool IsProgressionRewardPrerequisiteComplete(ProgressionReward reward) =>
        ProgressionRewardDefinition.Get(reward)?.Prerequisite is not { } prerequisite || IsProgressionRewardCompleted(prerequisite);

    public void UpdateDelta(ProgressionReward reward, int delta) => ProgressionRewardDeltaLookup[reward] = delta;

    /// <summary>Whether the latest progress has passed one of these shares of the way to the next stage. Without shares, any progress on the way counts.</summary>
    public bool ShouldDisplayToast(ProgressionReward reward, IReadOnlyCollection<float> thresholds) =>
        ProgressionRewardDeltaLookup.GetValueOrDefault(reward) is > 0 and int delta
        && IsProgressionRewardPrerequisiteComplete(reward)
        && IsWorthAWord(ProgressionRewardDefinition.Get(reward)?.Requirements ?? [], GetProgressionRewardProgress(reward), delta, thresholds);

    /// <summary>The progress that the player should be told of now. All of it counts as told afterwards.</summary>
    public (ProgressionReward Reward, int Delta)[] TakeProgressionRewardToasts(IReadOnlyCollection<float> thresholds)
    {
        if (ProgressionRewardDeltaLookup.Count == 0)
        {
            return [];
        }
        (ProgressionReward, int)[] toasts = [.. ProgressionRewardDeltaLookup.Where(one => ShouldDisplayToast(one.Key, thresholds)).Select(one => (one.Key, one.Value))];
        ProgressionRewardDeltaLookup.Clear();
        return toasts;
    }

    private static bool IsWorthAWord(IReadOnlyList<int> requirements, int progress, int delta, IReadOnlyCollection<float> thresholds)
    {
        int low = 0;
        foreach (int high in requirements)
        {
            float before = (float)(progress - delta - low) / (high - low), after = (float)(progress - low) / (high - low);
            if (before < 1 && (thresholds.Count == 0 || thresholds.Any(threshold => before < threshold && threshold <= after)))
            {
                return true;
            }
            low = high;
        }
        return false;
    }

    private static ProgressionRewardState? GetProgressionRewardState(ProgressionReward reward) =>
        PlayerStateManager.Instance.OrNull()?.LocalPlayerState.GetProgressionRewardState(reward);

    private void Event_OnProgressionRewardDataIngested(ProgressionReward reward, int delta) => UpdateDelta(reward, delta);
}
