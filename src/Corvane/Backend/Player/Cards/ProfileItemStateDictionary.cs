using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>What can dress the player's banner, of all kinds.</summary>
public sealed class ProfileItemStateDictionary() : StateDictionary<ProfileItem, ProfileItemState, StateServerApi.ProfileItemState>(
    record => record.Type, type => new StateServerApi.ProfileItemState { Type = type }, record => new ProfileItemState(record));
