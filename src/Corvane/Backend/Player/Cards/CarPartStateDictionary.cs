using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The player's kart parts.</summary>
public sealed class CarPartStateDictionary() : StateDictionary<CarPart, CarPartState, PlayerCarPart>(
    record => record.Type, type => new PlayerCarPart { Type = type }, record => new CarPartState(record));
