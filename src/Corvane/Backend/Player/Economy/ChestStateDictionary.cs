using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The player's boxes, by their places.</summary>
public sealed class ChestStateDictionary() : StateDictionary<ChestOrigin, ChestState, Chest>(
    record => record.Type, type => new Chest { Type = type }, record => new ChestState(record));
