using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>Something that a player has done or not.</summary>
public sealed class FlagState(PlayerFlag record) : StateValueContainer<PlayerFlag>
{
    public bool Value { get; private set; } = record.Value;

    public override void IngestUpdate(PlayerFlag record, UpdateOperations operation, bool reverse) => Value = operation.Sets(reverse) ? record.Value : Value;

    public override PlayerFlag ToRecord() => new() { Type = record.Type, Value = Value };
}
