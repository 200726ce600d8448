using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Data.Progress;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Tarvo.Enums;
using CharacterUpgradeData = ClientDataApi.CharacterUpgradeData;

namespace Corvane.Race.Simulation;

/// <summary>What the race's settings, the driver's cards and its tier make of a racer.</summary>
public sealed partial class CharacterParameters
{
    private static readonly GachaCardType[] s_cardTypes = [GachaCardType.CharacterSpeed, GachaCardType.CharacterTechnique, GachaCardType.CharacterPower];

    private CarPartDefinition[] m_carParts = [];
    private float m_totalSpeedCap = 100;
    private float m_acceleration = 20;
    private float m_startAcceleration = 40;
    private float m_driftAcceleration = 20;
    private float m_boostedAcceleration = 15;
    private float m_grindSpeedReduction = 20;
    private float m_splineInfluence = 0.1f;
    private float m_obstacleCollisionSmallSpeedReduction = 20;
    private float m_obstacleCollisionMediumSpeedReduction = 30;
    private float m_obstacleCollisionLargeSpeedReduction = 40;

    private float m_steeringTrackingDegPerSec = 180;
    private float m_steeringReturnDegPerSec = 180;
    private float m_oversteeringTrackingDegPerSec = 180;
    private float m_oversteeringReturnDegPerSec = 180;
    private float m_driftSteeringTrackingDegPerSec = 180;
    private float m_driftSteeringReturnDegPerSec = 180;
    private float m_driftOversteeringTrackingDegPerSec = 180;
    private float m_driftOversteeringReturnDegPerSec = 180;

    private float m_driftBoostActivationTime = 1;
    private float m_driftBoostAdditionalSpeed = 15;
    private float m_driftBoostDurationInSecs = 1;
    private float m_hyperDriftBoostActivationTime;
    private float m_hyperDriftBoostAdditionalSpeed;
    private float m_hyperDriftBoostDurationInSecs;
    private int m_maximumRings;

    public float Mass { get; private set; } = 1;

    /// <summary>The speed that the racer reaches by itself.</summary>
    public float TrackMaxSpeed { get; private set; } = 40;

    /// <summary>Seconds by which each ring in hand shortens a hit.</summary>
    public float DamageDurationRingReduction { get; private set; }

    /// <summary>How much longer the racer's hits hurt others.</summary>
    public float DamageDurationMultiplier { get; private set; } = 1;

    /// <summary>What the racer's team earns for belonging together.</summary>
    public SynergyFullTeamPerk ActiveFullSynergyPerk { get; private set; } = SynergyFullTeamPerk.None;

    /// <summary>Rings that the racer holds.</summary>
    public int RingsCollected { get; private set; }

    /// <summary>Whether scraping along the edge slows the racer.</summary>
    public bool GrindPenaltyEnabled { get; set; }

    /// <summary>Without news for so many milliseconds, a racer of another device drives itself.</summary>
    public float NetworkBehaviourFallbackTimeInMS => m_race.NetworkBehaviourFallbackTimeInMS;

    /// <summary>Fills the tuning; called once a race.</summary>
    public void Initialise(Character character, Tiers hostTier)
    {
        m_character = character;
        m_race = GameDefinitionsLoader.RaceSettings.Settings;
        m_characterDefinition = CharacterDefinition.Get(character.CharacterID) ?? throw new InvalidDataException($"There is no driver {character.CharacterID.GetString()}");
        m_carParts = CarPartsOf(character);
        TierDefinition? tier = TierDefinition.Get(hostTier);
        Mass = m_characterDefinition.Mass;
        TrackMaxSpeed = GetStat(data => data.MaxSpeed) + (tier?.CharacterMaxSpeedReduction ?? 0);
        float cap = GetStat(data => data.TotalSpeedCap);
        m_totalSpeedCap = cap <= 0 ? float.MaxValue : cap;
        float grind = GetStat(data => data.GrindSpeedReduction) + (tier?.CharacterGrindSpeedReduction ?? 0);
        m_grindSpeedReduction = grind == 0 ? m_race.GrindSpeedReduction : grind;
        m_splineInfluence = character.IsFriendlyDominant ? m_race.BasePlayerSplineInfluence : character.IsLocal ? m_race.AiSplineInfluence : m_race.NetworkSplineInfluence;
        DamageDurationRingReduction = PlayerLevelDefinition.Get(character.SessionPlayer!.PlayerLevel)?.DamageDurationRingReduction ?? 0;
        DamageDurationMultiplier = Profile == CharacterProfile.Aggressive && !character.IsDominant ? m_race.AggressiveDamageMultiplier : 1;
        InitialiseAccelerations();
        InitialiseSteering();
        (m_inStartingPhase, TrackSpeed, CurrentSpeed) = (true, 0, 0);
        CalculatePowerupModifiers(character.SessionPlayer!);
        ActivateSynergyPerk();
        InitialiseRings();
        GrindPenaltyEnabled = true;
    }

    private static CarPartDefinition[] CarPartsOf(Character character)
    {
        bool isPlain = character.IsAI && character.IsOpponent && RaceScene.Session.ShouldDisableOpponentAICarPartStats();
        IEnumerable<CarPart> parts = isPlain
            ? CarPartsManager.GetInitialCarPartsForCharacter(character.CharacterID).Select(pair => pair.CarPart)
            : CarPartsManager.CompleteCarParts(character.CharacterID, character.SessionPlayer!.CarParts.Parts).Values;
        return [.. parts.Select(CarPartDefinition.Get).OfType<CarPartDefinition>()];
    }

    private void InitialiseAccelerations()
    {
        m_acceleration = GetStat(data => data.Acceleration);
        m_startAcceleration = GetStat(data => data.StartAcceleration);
        m_driftAcceleration = GetStat(data => data.DriftAcceleration);
        m_boostedAcceleration = GetStat(data => data.BoostedAcceleration);
        m_obstacleCollisionSmallSpeedReduction = GetStat(data => data.ObstacleCollisionSmallSpeedReduction);
        m_obstacleCollisionMediumSpeedReduction = GetStat(data => data.ObstacleCollisionMediumSpeedReduction);
        m_obstacleCollisionLargeSpeedReduction = GetStat(data => data.ObstacleCollisionLargeSpeedReduction);
    }

    private void InitialiseSteering()
    {
        m_steeringTrackingDegPerSec = GetStat(data => data.SteeringTrackingDelta);
        m_steeringReturnDegPerSec = GetStat(data => data.SteeringReturnDelta);
        m_oversteeringTrackingDegPerSec = GetStat(data => data.OversteeringTrackingDelta);
        m_oversteeringReturnDegPerSec = GetStat(data => data.OversteeringReturnDelta);
        m_driftSteeringTrackingDegPerSec = GetStat(data => data.DriftSteeringTrackingDelta);
        m_driftSteeringReturnDegPerSec = GetStat(data => data.DriftSteeringReturnDelta);
        m_driftOversteeringTrackingDegPerSec = GetStat(data => data.DriftOversteeringTrackingDelta);
        m_driftOversteeringReturnDegPerSec = GetStat(data => data.DriftOversteeringReturnDelta);
        m_driftBoostActivationTime = GetStat(data => data.BoostChargeTime);
        m_driftBoostAdditionalSpeed = GetStat(data => data.BoostAdditionalSpeed);
        m_driftBoostDurationInSecs = GetStat(data => data.BoostDuration);
    }

    /// <summary>Adds up what the driver's three kinds of cards and the parts of its kart bring.</summary>
    private float GetStat(Func<CharacterUpgradeData, float> getter)
    {
        float sum = 0;
        foreach (GachaCardType type in s_cardTypes)
        {
            sum += m_characterDefinition.GetUpgradeData(type, boosted: m_character.SynergyLevel != CharactersManager.SynergyLevel.None) is { } data ? getter(data) : 0;
        }
        foreach (CarPartDefinition part in m_carParts)
        {
            sum += getter(part.Handling);
        }
        return sum;
    }

    /// <summary>A full synergy team gives each member its perk, and the leader what comes with it.</summary>
    private void ActivateSynergyPerk()
    {
        if (m_character.SynergyLevel != CharactersManager.SynergyLevel.Full)
        {
            return;
        }
        ActiveFullSynergyPerk = SynergyTeamDefinition.Get(m_character.SynergyTeam)?.FullTeamPerk ?? SynergyFullTeamPerk.None;
        if (!m_character.IsDominant)
        {
            return;
        }
        if (ActiveFullSynergyPerk == SynergyFullTeamPerk.DriftBoostTier)
        {
            m_driftBoostActivationTime *= m_race.DriftBoostChargeMultiplierForHyper;
            m_hyperDriftBoostActivationTime = GetStat(data => data.HyperBoostChargeTime);
            m_hyperDriftBoostAdditionalSpeed = GetStat(data => data.HyperBoostAdditionalSpeed);
            m_hyperDriftBoostDurationInSecs = GetStat(data => data.HyperBoostDuration);
        }
        else if (ActiveFullSynergyPerk == SynergyFullTeamPerk.DualGlimlet)
        {
            m_powerup.EnableSecondary();
        }
    }

    private void InitialiseRings()
    {
        (RingsCollected, m_maximumRings) = (0, (int)GetStat(data => data.MaximumRings));
        if (m_character.IsFriendlyDominant)
        {
            RunData.InitialiseRings(Math.Min(m_race.CharacterStartingRingsCount, m_maximumRings), m_maximumRings);
            RingsCollected = RunData.RingCount;
        }
    }
}
