using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>Coins that a race earns, for a place or for something else.</summary>
public sealed class PodiumRaceCoinAllocationDefinition(ClientDataApi.RaceCoinAllocationDefinition record) : DataDefinition<RaceCoinAllocation, PodiumRaceCoinAllocationDefinition>
{
    public RaceCoinAllocation TypeOfAllocation => record.RaceCoinAllocation;

    public bool IsRacePositionAllocation => record.IsRacePositionAllocation;

    public int CoinsToAllocate => record.RaceCoins;

    public int RacePosition => record.RacePosition;

    /// <summary>The coins for a place, counted from 0; null for none.</summary>
    public static PodiumRaceCoinAllocationDefinition? Get(int racePosition) =>
        GetAll().FirstOrDefault(allocation => allocation.IsRacePositionAllocation && allocation.RacePosition == racePosition);
}
