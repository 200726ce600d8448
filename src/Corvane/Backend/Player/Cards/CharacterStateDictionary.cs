using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The player's drivers.</summary>
public sealed class CharacterStateDictionary() : StateDictionary<Characters, CharacterState, PlayerCharacter>(
    record => record.Type, type => new PlayerCharacter { Type = type }, record => new CharacterState(record));
