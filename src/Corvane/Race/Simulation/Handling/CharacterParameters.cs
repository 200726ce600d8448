using Corvane.Data.Drivers;
using Corvane.Race.Track;
using Tarvo.Enums;
using RaceData = ClientDataApi.RaceData;

namespace Corvane.Race.Simulation;

/// <summary>
/// A racer's handling. This file holds its speed; the others hold the tuning that it starts with, boosts and hits, steering and drifting,
/// and power-ups. Speeds are in metres a second, angles in degrees.
/// </summary>
public sealed partial class CharacterParameters
{
    private Character m_character = null!;
    private CharacterDefinition m_characterDefinition = null!;
    private CharacterProfile? m_profile;
    private RaceData m_race = new();

    private bool m_inStartingPhase;
    private float m_slipstreamAdditionalSpeed;
    private float m_speedOverrideTimer;
    private float m_speedOverride;
    private SpeedOverrideType m_speedOverrideType;
    private float m_speedBoostTimer;
    private float m_speedBoostDuration;
    private float m_speedBoostAddition;
    private float m_dashpadSplineInfluence;
    private float m_speedGateSplineInfluence;
    private float m_boostSplineInfluence;
    private float? m_splineInfluenceOverride;

    /// <summary>Why something else than the handling sets the speed.</summary>
    public enum SpeedOverrideType { None, Default, EdgeGrind, Boost, Damage, Terrain, Network }

    /// <summary>Comes when something sets the speed: the speed and why.</summary>
    public FastAction<float, SpeedOverrideType>? OnSpeedSet { get; set; }

    public Character Character => m_character;

    public CharacterProfile Profile => m_profile ?? m_characterDefinition.CharacterProfile;

    /// <summary>Lets the racer behave as another kind of driver for this race.</summary>
    public void OverrideProfile(CharacterProfile profile) => m_profile = profile;

    /// <summary>Speed before rubber-banding and the loss in bends.</summary>
    public float TrackSpeed { get; private set; }

    /// <summary>The speed that the racer is gaining or losing towards.</summary>
    public float TrackTargetSpeed { get; private set; }

    /// <summary>The speed with which the racer moves in this frame.</summary>
    public float CurrentSpeed { get; set; }

    /// <summary>How much faster, as a share, the racer goes than its handling would make it.</summary>
    public float SpeedRubberbanding { get; set; }

    /// <summary>The racer was slowed and has not come back to its speed yet.</summary>
    public bool DamageModifierActive { get; private set; }

    public bool CurrentSpeedOverriden => m_speedOverrideTimer > 0;

    public bool IsSpeedBoosting => m_speedBoostTimer > 0;

    /// <summary>How much of the current boost is left, from 1 to 0.</summary>
    public float SpeedBoostLeft => m_speedBoostDuration <= 0 ? 0 : Math.Max(0, m_speedBoostTimer / m_speedBoostDuration);

    public float Acceleration => m_inStartingPhase ? m_startAcceleration : m_hyperDriftActive ? m_boostedAcceleration : IsDrifting ? m_driftAcceleration : m_acceleration;

    public float AISplineInfluence => m_race.AiSplineInfluence;

    /// <summary>How strongly the road turns the racer along with it.</summary>
    public float SplineInfluence =>
        (m_speedGateSplineInfluence != 0 ? m_speedGateSplineInfluence : m_dashpadSplineInfluence)
        + m_boostSplineInfluence
        + (ActiveSplineInfluenceFromPowerup ? m_character.PowerupBoostComponent.SplineInfluence : m_splineInfluenceOverride ?? (m_splineInfluence * CurrentSpeed / TrackMaxSpeed));

    public bool PowerupBoostActive => m_character.PowerupBoostComponent.IsActive;

    public bool ActiveSplineInfluenceFromPowerup => PowerupBoostActive && m_character.PowerupBoostComponent.SplineInfluenceActive;

    public void SetSplineInfluenceOverride(float? influence) => m_splineInfluenceOverride = influence;

    /// <summary>Moves the speed on by one frame.</summary>
    public void Update(float dt)
    {
        CalculateTargetSpeed();
        bool wasAbove = TrackSpeed > TrackTargetSpeed;
        UpdateTrackSpeed(dt);
        m_speedOverrideTimer = Math.Max(m_speedOverrideTimer - dt, 0);
        m_speedBoostTimer = Math.Max(m_speedBoostTimer - dt, 0);
        if (wasAbove && TrackSpeed <= TrackTargetSpeed)
        {
            m_character.ActivateEffect(CharacterEffectType.CharacterDriftBoostTriggered, false);
        }
        UpdateGrinding(dt);
        float reduction = PowerupBoostActive ? 0 : IsDrifting ? m_race.DriftSteeringSpeedReduction : m_race.SteeringSpeedReduction;
        CurrentSpeed = Math.Max((TrackSpeed * (1 + SpeedRubberbanding)) - (Math.Max(0, reduction) * Math.Min(Math.Abs(SteeringAngle / SteeringMaxAngle), 1)), 0);
        UpdatePowerupGiftCooldown(dt);
    }

    /// <summary>Sets the speed, and holds it for so many seconds. A boost never slows, and anything else ends boosts. Ghosts follow only their own game.</summary>
    public void SetSpeed(float speed, SpeedOverrideType type, float timer = 0)
    {
        if (Ghosted && type != SpeedOverrideType.Network)
        {
            return;
        }
        if (timer > 0)
        {
            (m_speedOverride, m_speedOverrideTimer, m_speedOverrideType) = (speed, timer, type);
        }
        if (CanOverrideSpeed(TrackSpeed, speed, type))
        {
            TrackSpeed = speed;
            OnSpeedSet.Invoke(speed, type);
        }
        if (type != SpeedOverrideType.Boost)
        {
            ClearSpeedBoost();
        }
    }

    public static bool CanOverrideSpeed(float current, float speed, SpeedOverrideType type) =>
        type != SpeedOverrideType.None && (type != SpeedOverrideType.Boost || current < speed);

    public void ResetSpeedOverride() => (m_speedOverride, m_speedOverrideType, m_speedOverrideTimer) = (0, SpeedOverrideType.None, 0);

    /// <summary>A slipstream draws the racer on for one frame only, unless it is renewed.</summary>
    private void CalculateTargetSpeed()
    {
        float powerup = PowerupBoostActive ? PowerupBoostBaseVelocity * m_character.PowerupBoostComponent.SpeedModifier : 0;
        TrackTargetSpeed = Math.Min(TrackMaxSpeed + powerup + m_slipstreamAdditionalSpeed, m_totalSpeedCap);
        m_slipstreamAdditionalSpeed = 0;
    }

    private void UpdateTrackSpeed(float dt)
    {
        float speed = TrackSpeed;
        bool boostsByOverride = m_speedOverrideTimer > 0 && m_speedOverrideType == SpeedOverrideType.Boost;
        if (m_speedBoostTimer > 0 || boostsByOverride)
        {
            speed = Math.Min(TrackSpeed + (Acceleration * dt), Math.Min(TrackTargetSpeed + m_speedBoostAddition, m_totalSpeedCap));
        }
        if (m_speedOverrideType != SpeedOverrideType.None && (m_speedOverrideType != SpeedOverrideType.Boost || m_speedOverride > speed))
        {
            TrackSpeed = m_speedOverrideTimer > 0 ? m_speedOverride : TrackSpeed;
            if (m_speedOverrideTimer > dt)
            {
                return;
            }
            ResetSpeedOverride();
        }
        else if (m_speedBoostAddition > 0)
        {
            UpdateSpeedBoost(speed, dt);
            if (m_speedOverrideTimer > 0)
            {
                return;
            }
        }
        if (m_speedBoostTimer <= 0)
        {
            ApproachTargetSpeed(dt);
        }
    }

    /// <summary>During any boost the road pulls the racer along as on a dash pad and in a gate, and less and less.</summary>
    private void UpdateSpeedBoost(float speed, float dt)
    {
        if (m_speedBoostTimer > 0)
        {
            TrackSpeed = speed;
            m_dashpadSplineInfluence = Math.Max(0, m_race.DashpaddingSplineInfluence) * SpeedBoostLeft;
            m_speedGateSplineInfluence = Math.Max(0, m_race.SpeedGateSplineInfluence) * SpeedBoostLeft;
            m_boostSplineInfluence = Math.Max(0, m_race.BoostSplineInfluence) * SpeedBoostLeft;
        }
        if (m_speedBoostTimer <= dt)
        {
            ClearSpeedBoost();
        }
    }

    private void ApproachTargetSpeed(float dt)
    {
        if (TrackSpeed < TrackTargetSpeed)
        {
            TrackSpeed = Math.Min(TrackSpeed + (Acceleration * dt), TrackTargetSpeed);
            return;
        }
        DamageModifierActive = false;
        if (TrackSpeed > TrackTargetSpeed)
        {
            m_inStartingPhase = false;
            float loss = m_hyperDriftActive ? m_boostedAcceleration : IsDrifting ? m_driftAcceleration : m_acceleration;
            TrackSpeed = Math.Max(TrackSpeed - (loss * dt), TrackTargetSpeed);
        }
    }
}
