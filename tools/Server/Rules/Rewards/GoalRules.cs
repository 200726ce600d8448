using ClientDataApi;
using Server.Accounts;
using Tarvo.Enums;
using ProgressionRewardState = StateServerApi.ProgressionRewardState;

namespace Server.Rules;

/// <summary>Long ways with a reward at each stage, such as winning ten, fifty and two hundred races.</summary>
internal static class GoalRules
{
    /// <summary>Looks how far the player has come, and gives what is new.</summary>
    public static void CatchUp(Call call)
    {
        foreach (ProgressionRewardDefinition goal in (call.Game.Definitions.ProgressionRewards ?? []).OfType<ProgressionRewardDefinition>().Where(goal => goal.Enabled && IsOpen(call, goal)))
        {
            int progress = Measure(call, goal);
            if (progress <= 0)
            {
                continue;
            }
            ProgressionRewardState state = call.State.ProgressionReward(goal.ProgressionReward);
            state.Progress = Math.Max(state.Progress, progress);
            for (; state.CompletedTiers < goal.Requirements!.Length && state.Progress >= goal.Requirements[state.CompletedTiers]; state.CompletedTiers++)
            {
                call.Give(goal.RewardBundle);
            }
        }
    }

    private static int Measure(Call call, ProgressionRewardDefinition goal) => goal.ProgressionRewardType switch
    {
        // such a goal counts ranks from 0: its 4 is what the player reads as rank 5
        ProgressionRewardType.CharacterRank => (call.State.Character((Characters)goal.Target).Rank?.Level ?? 0) - 1,
        ProgressionRewardType.Tier => TrophyRules.IndexOf(call, call.State.Tier),
        _ => call.State.Counter((Counters)goal.Target).Value,
    };

    private static bool IsOpen(Call call, ProgressionRewardDefinition goal) => goal.Prerequisite == 0
        || Array.Find(call.Game.Definitions.ProgressionRewards!, one => one!.ProgressionReward == goal.Prerequisite) is { } first
        && call.State.ProgressionReward(first.ProgressionReward).CompletedTiers >= first.Requirements!.Length;
}
