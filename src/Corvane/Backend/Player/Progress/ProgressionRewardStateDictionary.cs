using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>How far the player has come with rewards that come in steps.</summary>
public sealed class ProgressionRewardStateDictionary() : StateDictionary<ProgressionReward, ProgressionRewardState, StateServerApi.ProgressionRewardState>(
    record => record.Type, type => new StateServerApi.ProgressionRewardState { Type = type }, record => new ProgressionRewardState(record));
