using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>What the player has seen or done once.</summary>
public sealed class FlagStateDictionary() : StateDictionary<Flags, FlagState, PlayerFlag>(
    record => record.Type, type => new PlayerFlag { Type = type }, record => new FlagState(record));
