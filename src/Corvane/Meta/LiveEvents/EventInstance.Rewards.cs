using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using StateServerApi;
using Tarvo.Enums;
using EventReward = Corvane.Data.LiveEvents.EventReward;

namespace Corvane.Meta.LiveEvents;

/// <summary>What the event brings the player, and how to get it.</summary>
public partial class EventInstance
{
    private int m_requests;

    /// <summary>The server has not answered yet.</summary>
    public bool IsDoingWork => m_requests > 0;

    /// <summary>The steps by the player's own score, those that are paid at the end, and those by the place among all; none for an event without them.</summary>
    public IReadOnlyList<RewardScheduleDefinition> ProgressRewardSchedule => GetSchedule(EventEffectTypes.Progress);

    public IReadOnlyList<RewardScheduleDefinition> ProgressOnEndRewardSchedule => GetSchedule(EventEffectTypes.ProgressOnEnd);

    public IReadOnlyList<RewardScheduleDefinition> LeaderboardRewardSchedule =>
        GetSchedule(EventEffectTypes.LeaderboardGrouped) is { Count: > 0 } grouped ? grouped : GetSchedule(EventEffectTypes.Leaderboard);

    /// <summary>All rewards that the player has earned, collected or not.</summary>
    public IReadOnlyList<EventReward> RewardsEarned => Enrolment?.Rewards ?? [];

    /// <summary>The score that earns the next reward; that of the last one when all are earned, and 0 without any.</summary>
    public int Target => (NextStep ?? ProgressRewardSchedule.LastOrDefault())?.Requirement ?? 0;

    /// <summary>The next reward; 0 for none.</summary>
    public StoreBundles NextProgressRewardToDisplay => (NextStep ?? LeaderboardRewardSchedule.FirstOrDefault())?.Reward ?? 0;

    /// <summary>The reward that the end will bring as things stand; 0 for none.</summary>
    public virtual StoreBundles NextProgressOnEndRewardToDisplay =>
        (ProgressOnEndRewardSchedule.FirstOrDefault(step => step.Requirement > Score) ?? ProgressOnEndRewardSchedule.LastOrDefault()) is { } step ? GetReward(step) : 0;

    /// <summary>The most that one can win; 0 for nothing.</summary>
    public StoreBundles BestRewardToDisplay => (LeaderboardRewardSchedule.FirstOrDefault() ?? ProgressRewardSchedule.LastOrDefault())?.Reward ?? 0;

    public bool HasRewardToDisplay => HasRewardToClaim() || NextProgressRewardToDisplay != 0 || NextProgressOnEndRewardToDisplay != 0;

    private RewardScheduleDefinition? NextStep => ProgressRewardSchedule.FirstOrDefault(step => step.Requirement > Score);

    public bool HasRewardToClaim(EventEffectTypes type = 0) => GetRewardNumberToClaim(type) > 0;

    /// <summary>How many rewards wait for the player, if need be only those of an effect.</summary>
    public int GetRewardNumberToClaim(EventEffectTypes type = 0) => GetRewardsToClaim(type).Count();

    /// <summary>The greatest reward that waits for the player; 0 for none.</summary>
    public StoreBundles GetRewardToClaim(EventEffectTypes type = 0) => GetRewardsToClaim(type).FirstOrDefault()?.StoreBundleId ?? 0;

    /// <summary>What a step has brought the player or will bring: in place of a driver who is theirs already it is something else.</summary>
    public StoreBundles GetReward(RewardScheduleDefinition step) =>
        RewardsEarned.FirstOrDefault(one => one.RewardId == step.RewardId)?.StoreBundleId
        ?? (step.RewardFallback != 0 && StoreBundleDefinition.Get(step.Reward)?.ResourceChanges.Characters is [{ } driver, ..] && Player?.GetCharacterState(driver.Character).IsLocked == false
            ? step.RewardFallback : step.Reward);

    /// <summary>The driver whom the end will bring and the player does not have yet; 0 for none.</summary>
    public Characters GetDriverToWin() =>
        StoreBundleDefinition.Get(NextProgressOnEndRewardToDisplay)?.GetAllRewardViewParameters(simplified: false)
            .Select(reward => reward.TargetCharacter).FirstOrDefault(driver => driver != 0 && Player?.GetCharacterState(driver).IsLocked != false) ?? 0;

    /// <summary>How good a score is, from 0 for the best; -1 for an event that does not rate scores.</summary>
    public int GetEventScoreRanking(int score)
    {
        if (definition.EventScoreRating is not { Thresholds: { Length: > 0 } thresholds } rating)
        {
            return -1;
        }
        int reached = Array.FindIndex(thresholds, threshold => (rating.UsePercentageThresholds ? threshold * (float)rating.Target / 100 : threshold) <= score);
        return reached < 0 ? thresholds.Length - 1 : reached;
    }

    /// <summary>What it costs to take part; null for nothing.</summary>
    public ResourceAmount? EnrolmentCost => definition.EventCondition?.EnrolmentCost is { } cost ? new ResourceAmount(cost.Type, cost.Amount) : null;

    /// <summary>The player can pay now to take part.</summary>
    public bool IsForSale => IsPayToEnrol && !IsEnrolledOnServer && !IsRestricted && State == EventInstanceStates.Running;

    /// <summary>Joins an event that does not take everybody by itself. The callback hears whether that worked.</summary>
    public void EnrolInEvent(ResourceAmount? cost, Action<bool>? callback = null) => Post(
        Endpoints.EventEnrolCustom, new EventCustomEnrol { EventId = eventId }, UpdateTypes.EventsEnrol, update => callback?.Invoke(update is not null), cost is null ? null : new ResourceCost(cost));

    /// <summary>Collects the greatest reward that waits. The callback gets what was in it, or null when there was none to have.</summary>
    public void ClaimReward(Action<ContentReceived?>? callback = null, EventEffectTypes type = 0) => Claim(GetRewardsToClaim(type).Take(1), callback);

    /// <summary>Collects all rewards that wait.</summary>
    public void ClaimAllRewards(Action<ContentReceived?>? callback = null, EventEffectTypes type = 0) => Claim(GetRewardsToClaim(type), callback);

    private IEnumerable<EventReward> GetRewardsToClaim(EventEffectTypes type) =>
        RewardsEarned.Where(reward => !reward.Claimed && (type == 0 || reward.EffectType == type)).OrderByDescending(reward => reward.Requirement);

    private IReadOnlyList<RewardScheduleDefinition> GetSchedule(EventEffectTypes type) =>
        IsEnrolledOnServer || MayTakePart ? definition.GetRewardScheduleForSegmentEffectType(Segment, type) ?? [] : [];

    private void Claim(IEnumerable<EventReward> rewards, Action<ContentReceived?>? callback)
    {
        int[] ids = [.. rewards.Select(reward => reward.RewardId)];
        if (ids.Length == 0)
        {
            callback?.Invoke(null);
            return;
        }
        Post(Endpoints.EventRewardClaim, new EventRewardClaim { EventId = eventId, RewardIds = ids }, UpdateTypes.EventsClaim, update => callback?.Invoke(update is null ? null : new ContentReceived(update)));
    }

    private void Post(Endpoints endpoint, Protocol.EncodableMessage request, UpdateTypes type, Action<PlayerStateUpdate?> answered, ResourceCost? cost = null)
    {
        m_requests++;
        PlayerRequest.Post(endpoint, request, type, update =>
        {
            m_requests--;
            answered(update);
        }, cost);
    }
}
