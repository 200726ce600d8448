using Corvane.Data.Cards;
using Corvane.Data.PowerUps;
using Corvane.Data.Racing;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>What a racer holds, what it waits for, and how well it uses each power-up.</summary>
public sealed partial class CharacterParameters
{
    private readonly CharacterPowerups m_powerup = new();
    private readonly Dictionary<Glimlet, PowerupModifier> m_powerupModifiers = [];
    private RaceDataDefinition.CharacterPowerups? m_powerupLevels;
    private float m_powerupGiftCooldownDuration;
    private float m_powerupGiftCooldownTimer;

    /// <summary>The racer is a ghost by its own power-up.</summary>
    public bool GhostPowerupActive { get; set; }

    /// <summary>The racer is a ghost by another one's power-up.</summary>
    public bool GhostEffectActive { get; set; }

    /// <summary>Nothing reaches a ghost: no boost, no hit, no power-up.</summary>
    public bool Ghosted => GhostPowerupActive || GhostEffectActive;

    /// <summary>The uses of the power-up that is moving up from the second slot.</summary>
    public int ShiftedSpawnCount { get; set; }

    public PowerupUses PrimaryPowerup => m_powerup.PrimaryPowerup;

    public PowerupUses SecondaryPowerup => m_powerup.SecondaryPowerup;

    public bool IsSecondaryEnabled => m_powerup.IsSecondaryEnabled;

    /// <summary>The racer's power-ups that are at work.</summary>
    public IReadOnlyList<Weapon> ActiveWeapons => RaceScene.Weapons.ActiveWeapons(m_character.CharacterSessionIndex);

    public bool PowerupGiftCooldownActive => m_powerupGiftCooldownTimer < m_powerupGiftCooldownDuration;

    /// <summary>What the racer holds, or 0.</summary>
    public Glimlet GetPowerupType() => PrimaryPowerup.GlimletId;

    public int GetPowerupSpawnCount() => PrimaryPowerup.SpawnCount;

    public void SetPowerupSpawnCount(int count) => m_powerup.SetPrimaryCount(count);

    /// <summary>Puts a power-up where there is room; true when it went to the first slot. None at all empties both.</summary>
    public bool AssignPowerup(Glimlet powerup, int spawnCount, bool steal) => m_powerup.AssignPowerup(powerup, spawnCount, steal);

    /// <summary>Whether a slot is free, and whether that is the second one. A lost race server would never hear who asks for something, nor say what it is.</summary>
    public bool CanCollectPowerup(out bool secondary)
    {
        bool isTaken = !PrimaryPowerup.IsFree, isOpen = IsSecondaryEnabled && SecondaryPowerup.IsFree;
        secondary = isTaken && isOpen;
        return (!isTaken || isOpen) && !Ghosted && !RaceScene.Session.IsCutOff;
    }

    public bool CanReceiveGiftPowerup() => !PowerupGiftCooldownActive && CanCollectPowerup(out _);

    public void SetPowerupCollectPending() => m_powerup.SetPending(GlimletStatus.PowerupCollectPending);

    public void SetPowerupGiftSentPending() => m_powerup.SetPrimaryCount((int)GlimletStatus.PowerupGiftSentPending);

    /// <summary>Keeps the first slot, if it is free, for what is being stolen: no gift takes the place meanwhile.</summary>
    public void SetPowerupStealPending(bool pending)
    {
        if (pending ? PrimaryPowerup.IsFree : GetPowerupSpawnCount() == (int)GlimletStatus.PowerupStealPending)
        {
            m_powerup.SetPrimaryCount(pending ? (int)GlimletStatus.PowerupStealPending : 0);
        }
    }

    /// <summary>A gift is on its way; true when it is for the second slot.</summary>
    public bool SetPowerupGiftReceivePending()
    {
        m_powerupGiftCooldownTimer = 0;
        if (PrimaryPowerup.IsFree)
        {
            m_powerup.SetPrimaryCount((int)GlimletStatus.PowerupGiftReceivePending);
            return false;
        }
        if (IsSecondaryEnabled && SecondaryPowerup.IsFree)
        {
            return true;
        }
        QXOutput.LogError("Powerup requested gift receive pending but already assigned or pending");
        return false;
    }

    /// <summary>Gives the power-up that has moved up its uses, unless something else has taken its place meanwhile.</summary>
    public void CompleteShift()
    {
        if (GetPowerupSpawnCount() == (int)GlimletStatus.PowerupShiftBuffering)
        {
            m_powerup.SetPrimaryCount(ShiftedSpawnCount);
        }
        ShiftedSpawnCount = 0;
    }

    /// <summary>Uses what the first slot holds; 0 when there is nothing, or nothing may be fired now.</summary>
    public Glimlet TriggerPowerup(out int spawnCount, out bool shifted)
    {
        (spawnCount, shifted) = (0, false);
        return Ghosted ? 0 : m_powerup.Trigger(ref spawnCount, out shifted);
    }

    /// <summary>The level of the racer's card for a power-up; 0 without one.</summary>
    public int GetPowerupLevel(Glimlet powerup) => m_powerupLevels?.Powerups.GetValueOrDefault(GlimletManager.MapTypePowerupToServer(powerup)) ?? 0;

    /// <summary>How well the racer uses a power-up.</summary>
    /// <param name="powerup">The power-up.</param>
    /// <param name="level">The level; below 0 for that of the racer's own card.</param>
    public PowerupModifier GetPowerupModifiers(Glimlet powerup, int level = -1)
    {
        if (level >= 0)
        {
            return MakeModifier(powerup, level);
        }
        if (!m_powerupModifiers.TryGetValue(powerup, out PowerupModifier? modifier))
        {
            m_powerupModifiers.Add(powerup, modifier = MakeModifier(powerup, GetPowerupLevel(powerup)));
        }
        return modifier;
    }

    private static PowerupModifier MakeModifier(Glimlet powerup, int level)
    {
        IReadOnlyList<GlimletUpgradeDataDefinition> upgrades = GlimletDefinition.Get(powerup)?.GlimletUpgradeDataDefinitions ?? [];
        if (level >= 0 && level < upgrades.Count)
        {
            return new PowerupModifier(powerup, upgrades[level]);
        }
        QXOutput.LogError($"Unable to find the powerup definition for {powerup.GetString()} using default values");
        return new PowerupModifier();
    }

    private void CalculatePowerupModifiers(SessionPlayer player)
    {
        m_powerupLevels = player.Powerups;
        m_powerupModifiers.Clear();
        foreach (GlimletDefinition definition in GlimletDefinition.GetAll())
        {
            GetPowerupModifiers(definition.GlimletID);
        }
        if (player.IsDominant)
        {
            m_powerupGiftCooldownDuration = m_powerupGiftCooldownTimer = m_race.AiPowerupGiftCooldownDuration;
        }
    }

    private void UpdatePowerupGiftCooldown(float dt)
    {
        if (m_character.IsDominant && PowerupGiftCooldownActive)
        {
            m_powerupGiftCooldownTimer += dt;
        }
    }

    /// <summary>The tuning of one power-up at one level.</summary>
    public sealed class PowerupModifier
    {
        public PowerupModifier()
        {
        }

        public PowerupModifier(Glimlet powerup, GlimletUpgradeDataDefinition upgrade)
        {
            (m_powerupType, m_chargeTime, m_splineInfluence) = (powerup, upgrade.ChargeTime, upgrade.SplineInfluence);
            (m_durationModifier, m_velocityModifier, m_damageModifier) = (upgrade.DurationModifier, upgrade.VelocityModifier, upgrade.DamageModifier);
            (m_chanceDouble, m_chanceTriple) = (upgrade.ChanceDouble, upgrade.ChanceTriple);
            (m_range, m_angle, m_radiusModifier, m_levelModifier) = (upgrade.Range, upgrade.Angle, upgrade.RadiusModifier, upgrade.LevelModifier);
        }

        public readonly Glimlet m_powerupType;
        public readonly float m_chargeTime;
        public readonly float m_durationModifier = 1;
        public readonly float m_velocityModifier = 1;
        public readonly float m_splineInfluence;
        public readonly float m_damageModifier = 1;
        public readonly float m_chanceDouble;
        public readonly float m_chanceTriple;
        public readonly float m_range;
        public readonly float m_angle;
        public readonly float m_radiusModifier;
        public readonly float m_levelModifier;
    }
}
