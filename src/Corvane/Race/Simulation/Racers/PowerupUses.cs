using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>What a slot holds, and how many uses of it are left. A count below zero marks a request that the race server has not answered.</summary>
public readonly record struct PowerupUses(Glimlet GlimletId, int SpawnCount)
{
    public bool IsFree => GlimletId == 0 && SpawnCount == 0;
}
