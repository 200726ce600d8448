using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>When the player did something last.</summary>
public sealed class TimeStampStateDictionary() : StateDictionary<TimeStamps, TimeStampState, PlayerTimeStamp>(
    record => record.Type, type => new PlayerTimeStamp { Type = type }, record => new TimeStampState(record));
