using Corvane.Data.PowerUps;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>A racer's two slots: it fires from the first one; the second one moves up, if the racer has one at all.</summary>
public sealed class CharacterPowerups
{
    public PowerupUses PrimaryPowerup { get; private set; }

    public PowerupUses SecondaryPowerup { get; private set; }

    public bool IsSecondaryEnabled { get; private set; }

    public void EnableSecondary() => IsSecondaryEnabled = true;

    /// <summary>Puts a power-up where there is room for it, or empties both slots; true when it went to the first one.</summary>
    public bool AssignPowerup(Glimlet id, int count, bool steal)
    {
        if ((id != 0 || steal) && PrimaryPowerup.GlimletId != 0)
        {
            if (IsSecondaryEnabled && SecondaryPowerup.GlimletId == 0)
            {
                SecondaryPowerup = new PowerupUses(id, count);
            }
            return false;
        }
        (PrimaryPowerup, SecondaryPowerup) = (new PowerupUses(id, count), default);
        return true;
    }

    /// <summary>Takes one use, or all of them, out of the first slot.</summary>
    /// <param name="count">How many uses go off now.</param>
    /// <param name="shifted">Whether the slot is empty now and the second one has something to move up.</param>
    public Glimlet Trigger(ref int count, out bool shifted)
    {
        shifted = false;
        (Glimlet id, int uses) = PrimaryPowerup;
        if (id == 0)
        {
            return 0;
        }
        count = uses;
        if (uses >= 1 && GlimletDefinition.Get(id)?.DeploySequential == true)
        {
            count = 1;
            if (uses > 1)
            {
                PrimaryPowerup = new PowerupUses(id, uses - 1);
                return id;
            }
        }
        shifted = ConsumePrimary();
        return id;
    }

    /// <summary>Empties the first slot and says whether the second one holds something.</summary>
    public bool ConsumePrimary()
    {
        PrimaryPowerup = default;
        return IsSecondaryEnabled && SecondaryPowerup.GlimletId != 0;
    }

    public void SetPrimaryCount(int count) => PrimaryPowerup = PrimaryPowerup with { SpawnCount = count };

    /// <summary>Marks the free slot as waiting.</summary>
    public void SetPending(GlimletStatus status)
    {
        if (PrimaryPowerup.IsFree)
        {
            PrimaryPowerup = new PowerupUses(0, (int)status);
        }
        else if (IsSecondaryEnabled && SecondaryPowerup.IsFree)
        {
            SecondaryPowerup = new PowerupUses(0, (int)status);
        }
        else
        {
            QXOutput.LogError("Powerup requested collect pending but already assigned");
        }
    }
}
