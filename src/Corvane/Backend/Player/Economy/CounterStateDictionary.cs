using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>What is counted of the player.</summary>
public sealed class CounterStateDictionary() : StateDictionary<Counters, CounterState, PlayerCounter>(
    record => record.Type, type => new PlayerCounter { Type = type }, record => new CounterState(record));
