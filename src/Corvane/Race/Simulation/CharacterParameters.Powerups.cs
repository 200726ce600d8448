using Corvane.Race.PowerUps;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>A power-up in a racer's slot, and how many uses of it are left.</summary>
public readonly record struct PowerupUses(Glimlet GlimletId, int SpawnCount)
{
    public bool isFree => GlimletId == 0 && SpawnCount == 0;
}

public sealed partial class CharacterParameters
{
    public PowerupUses PrimaryPowerup { get; private set; }

    public PowerupUses SecondaryPowerup { get; private set; }

    public bool IsSecondaryEnabled { get; private set; }

    /// <summary>Seconds until an item box that this racer took is back.</summary>
    public float PowerupCollectRespawnDelay { get; } = 2;

    /// <summary>Rings that the racer has and can lose again.</summary>
    public int RingsCollected { get; private set; }

    /// <summary>The racer's power-ups that are at work.</summary>
    public IReadOnlyList<Weapon> ActiveWeapons { get; } = [];

    public void CollectRing() => RingsCollected++;

    /// <summary>What the racer holds, or 0.</summary>
    public Glimlet GetPowerupType() => PrimaryPowerup.GlimletId;

    public int GetPowerupSpawnCount() => PrimaryPowerup.SpawnCount;

    /// <summary>Whether a slot is free, and whether that is the second one.</summary>
    public bool CanCollectPowerup(out bool secondary)
    {
        secondary = !PrimaryPowerup.isFree && IsSecondaryEnabled && SecondaryPowerup.isFree;
        return PrimaryPowerup.isFree || secondary;
    }

    public bool CanReceiveGiftPowerup() => CanCollectPowerup(out _);
}
