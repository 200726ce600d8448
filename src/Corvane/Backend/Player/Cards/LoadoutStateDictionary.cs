using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The player's teams.</summary>
public sealed class LoadoutStateDictionary() : StateDictionary<CharacterLoadout, LoadoutState, LoadoutsCharacter>(
    record => record.Type, type => new LoadoutsCharacter { Type = type }, record => new LoadoutState(record));
