using Tarvo.Enums;
using Record = StateServerApi.EventReward;

namespace Corvane.Data.LiveEvents;

/// <summary>Something that the player has earned in an event.</summary>
/// <param name="RewardId">The step of the reward schedule that pays it.</param>
/// <param name="StoreBundleId">What is in it.</param>
/// <param name="EffectType">What it is paid for.</param>
/// <param name="Requirement">The score or place that it takes.</param>
/// <param name="Claimed">The player has it already.</param>
public sealed record EventReward(int RewardId, StoreBundles StoreBundleId, EventEffectTypes EffectType, int Requirement, bool Claimed)
{
    public EventReward(Record record) : this(record.RewardId, record.StoreBundleId, record.EffectType, record.Requirement, record.Claimed)
    {
    }

    public Record ToRecord() => new() { RewardId = RewardId, StoreBundleId = StoreBundleId, EffectType = EffectType, Requirement = Requirement, Claimed = Claimed };
}
