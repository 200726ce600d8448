using Corvane.Data;
using Corvane.Race.Track;
using Tarvo.Enums;
using CharacterUpgradeData = ClientDataApi.CharacterUpgradeData;
using RaceData = ClientDataApi.RaceData;

namespace Corvane.Race.Simulation;

/// <summary>
/// A racer's handling: its tuning for this race and how fast it goes now. Speeds are in metres a second, angles in degrees.
/// The other half of the class steers and drifts.
/// </summary>
public sealed partial class CharacterParameters
{
    /// <summary>How long a scrape along the edge lasts after the last touch.</summary>
    private const float GrindingSeconds = 0.5f;

    private Character m_character = null!;
    private CharacterDefinition m_characterDefinition = null!;
    private RaceData m_race = new();

    private float m_totalSpeedCap = 100;
    private float m_acceleration = 20;
    private float m_startAcceleration = 40;
    private float m_driftAcceleration = 20;
    private float m_boostedAcceleration = 15;
    private float m_grindSpeedReduction = 20;
    private float m_splineInfluence = 0.1f;
    private float m_smallHitReduction = 20;
    private float m_mediumHitReduction = 30;
    private float m_largeHitReduction = 40;

    private bool m_inStartingPhase;
    private float m_grindingTimer;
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

    public CharacterProfile Profile => m_characterDefinition.CharacterProfile;

    public float Mass { get; private set; } = 1;

    /// <summary>The speed that the racer reaches by itself.</summary>
    public float TrackMaxSpeed { get; private set; } = 40;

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

    public bool IsGrinding => m_grindingTimer > 0;

    public bool CurrentSpeedOverriden => m_speedOverrideTimer > 0;

    public bool IsSpeedBoosting => m_speedBoostTimer > 0;

    /// <summary>How much of the current boost is left, from 1 to 0.</summary>
    public float SpeedBoostLeft => m_speedBoostDuration <= 0 ? 0 : Math.Max(0, m_speedBoostTimer / m_speedBoostDuration);

    public float Acceleration => m_inStartingPhase ? m_startAcceleration : IsDrifting ? m_driftAcceleration : m_acceleration;

    public float AISplineInfluence => m_race.AiSplineInfluence;

    /// <summary>How strongly the road turns the racer along with it.</summary>
    public float SplineInfluence =>
        (m_speedGateSplineInfluence != 0 ? m_speedGateSplineInfluence : m_dashpadSplineInfluence) + m_boostSplineInfluence + (m_splineInfluenceOverride ?? (m_splineInfluence * CurrentSpeed / TrackMaxSpeed));

    /// <summary>Fills the tuning from the race's settings and the driver's cards.</summary>
    public void Initialise(Character character)
    {
        m_character = character;
        m_race = GameDefinitionsLoader.RaceSettings.Settings;
        m_characterDefinition = CharacterDefinition.Get(character.CharacterID) ?? throw new InvalidDataException($"There is no driver {character.CharacterID.GetString()}");
        Mass = m_characterDefinition.Mass;
        TrackMaxSpeed = GetStat(data => data.MaxSpeed);
        float cap = GetStat(data => data.TotalSpeedCap);
        m_totalSpeedCap = cap <= 0 ? float.MaxValue : cap;
        m_acceleration = GetStat(data => data.Acceleration);
        m_startAcceleration = GetStat(data => data.StartAcceleration);
        m_driftAcceleration = GetStat(data => data.DriftAcceleration);
        m_boostedAcceleration = GetStat(data => data.BoostedAcceleration);
        float grind = GetStat(data => data.GrindSpeedReduction);
        m_grindSpeedReduction = grind == 0 ? m_race.GrindSpeedReduction : grind;
        m_smallHitReduction = GetStat(data => data.ObstacleCollisionSmallSpeedReduction);
        m_mediumHitReduction = GetStat(data => data.ObstacleCollisionMediumSpeedReduction);
        m_largeHitReduction = GetStat(data => data.ObstacleCollisionLargeSpeedReduction);
        m_splineInfluence = character.IsFriendlyDominant ? m_race.BasePlayerSplineInfluence : character.IsLocal ? m_race.AiSplineInfluence : m_race.NetworkSplineInfluence;
        InitialiseSteering();
        (m_inStartingPhase, TrackSpeed, CurrentSpeed) = (true, 0, 0);
    }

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
        float reduction = IsDrifting ? m_race.DriftSteeringSpeedReduction : m_race.SteeringSpeedReduction;
        CurrentSpeed = Math.Max((TrackSpeed * (1 + SpeedRubberbanding)) - (reduction * Math.Min(Math.Abs(SteeringAngle / SteeringMaxAngle), 1)), 0);
    }

    /// <summary>Makes the racer faster for a while. A smaller boost on top of a larger one only makes that last longer.</summary>
    public void TriggerSpeedBoost(float additionalSpeed, float duration)
    {
        m_speedBoostTimer = m_speedBoostDuration = duration;
        m_speedBoostAddition = Math.Max(m_speedBoostAddition, additionalSpeed);
        m_speedOverrideTimer = 0;
        m_boostSplineInfluence = Math.Max(0, m_race.BoostSplineInfluence);
    }

    public void ClearSpeedBoost() =>
        (m_speedBoostAddition, m_speedBoostTimer, m_speedBoostDuration, m_boostSplineInfluence, m_dashpadSplineInfluence, m_speedGateSplineInfluence) = (0, 0, 0, 0, 0, 0);

    public bool TriggerDashpadding(bool charged)
    {
        TriggerSpeedBoost(charged ? m_race.DashpaddingChargedAdditionalSpeed : m_race.DashpaddingAdditionalSpeed,
            charged ? m_race.DashpaddingChargedDurationInSecs : m_race.DashpaddingDurationInSecs);
        m_dashpadSplineInfluence = Math.Max(0, m_race.DashpaddingSplineInfluence);
        return true;
    }

    public bool TriggerSpeedGate()
    {
        TriggerSpeedBoost(m_race.SpeedGateAdditionalSpeed, m_race.SpeedGateDurationInSecs);
        m_speedGateSplineInfluence = Math.Max(0, m_race.SpeedGateSplineInfluence);
        return true;
    }

    /// <summary>Draws the racer on while it drives in another one's slipstream; to be renewed every frame.</summary>
    public bool TriggerSlipstream(float? percentage = null)
    {
        float bonus = (percentage ?? m_race.SlipstreamVelocityBoostPercentage) * 0.01f * TrackMaxSpeed;
        m_slipstreamAdditionalSpeed = Math.Max(m_slipstreamAdditionalSpeed, bonus);
        return true;
    }

    /// <summary>Sets the speed, and holds it for so many seconds.</summary>
    public void SetSpeed(float speed, SpeedOverrideType type, float timer = 0)
    {
        if (timer > 0)
        {
            (m_speedOverride, m_speedOverrideTimer, m_speedOverrideType) = (speed, timer, type);
        }
        if (type != SpeedOverrideType.None && (type != SpeedOverrideType.Boost || speed > TrackSpeed))
        {
            TrackSpeed = speed;
            OnSpeedSet.Invoke(speed, type);
        }
        if (type != SpeedOverrideType.Boost)
        {
            ClearSpeedBoost();
        }
    }

    /// <summary>Slows the racer as it runs into something.</summary>
    public void TriggerHit(ObstacleCollision.Density density)
    {
        float reduction = density switch
        {
            ObstacleCollision.Density.Large => m_largeHitReduction,
            ObstacleCollision.Density.Medium => m_mediumHitReduction,
            ObstacleCollision.Density.Small => m_smallHitReduction,
            _ => 0,
        };
        if (reduction > 0)
        {
            SetSpeed(Math.Max(TrackSpeed - reduction, 0), SpeedOverrideType.Damage);
            TriggerDamageModifier();
        }
    }

    /// <summary>Slows the racer along the road's edge; true when the scrape begins.</summary>
    public bool TriggerGrinding(float collisionPenalty, TrackConstants.Direction side)
    {
        bool begins = m_grindingTimer == 0;
        m_grindingTimer = GrindingSeconds;
        SetSpeed(Math.Clamp(CurrentSpeed - (m_grindSpeedReduction * collisionPenalty * Time.Delta), 0, TrackMaxSpeed), SpeedOverrideType.EdgeGrind);
        if (begins)
        {
            m_character.ActivateEffect(GrindEffect(side), true);
        }
        TriggerDamageModifier();
        return begins;
    }

    public void TriggerDamageModifier()
    {
        EndDrifting(endBoost: true);
        (m_inStartingPhase, DamageModifierActive) = (false, true);
    }

    /// <summary>Adds up what the driver's three kinds of cards bring.</summary>
    private float GetStat(Func<CharacterUpgradeData, float> getter)
    {
        float sum = 0;
        foreach (GachaCardType type in (ReadOnlySpan<GachaCardType>)[GachaCardType.CharacterSpeed, GachaCardType.CharacterTechnique, GachaCardType.CharacterPower])
        {
            sum += m_characterDefinition.GetUpgradeData(type) is { } data ? getter(data) : 0;
        }
        return sum;
    }

    private void CalculateTargetSpeed()
    {
        TrackTargetSpeed = Math.Min(TrackMaxSpeed + m_slipstreamAdditionalSpeed, m_totalSpeedCap);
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
            if (m_speedOverrideTimer > 0)
            {
                TrackSpeed = m_speedOverride;
            }
            if (m_speedOverrideTimer > dt)
            {
                return;
            }
            (m_speedOverride, m_speedOverrideType) = (0, SpeedOverrideType.None);
        }
        else if (m_speedBoostTimer > 0)
        {
            TrackSpeed = speed;
            float left = m_speedBoostTimer / m_speedBoostDuration;
            m_dashpadSplineInfluence = m_dashpadSplineInfluence > 0 ? m_race.DashpaddingSplineInfluence * left : 0;
            m_speedGateSplineInfluence = m_speedGateSplineInfluence > 0 ? m_race.SpeedGateSplineInfluence * left : 0;
            m_boostSplineInfluence = Math.Max(0, m_race.BoostSplineInfluence) * left;
            if (m_speedBoostTimer <= dt)
            {
                ClearSpeedBoost();
            }
            return;
        }
        ApproachTargetSpeed(dt);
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

    private void UpdateGrinding(float dt)
    {
        if (m_grindingTimer > 0)
        {
            m_grindingTimer = Math.Max(m_grindingTimer - dt, 0);
            if (m_grindingTimer == 0)
            {
                m_character.ActivateEffect(CharacterEffectType.CharacterTrackEdgeGrindLeft, false);
                m_character.ActivateEffect(CharacterEffectType.CharacterTrackEdgeGrindRight, false);
            }
        }
    }

    private static CharacterEffectType GrindEffect(TrackConstants.Direction side) =>
        side == TrackConstants.Direction.Left ? CharacterEffectType.CharacterTrackEdgeGrindLeft : CharacterEffectType.CharacterTrackEdgeGrindRight;
}
