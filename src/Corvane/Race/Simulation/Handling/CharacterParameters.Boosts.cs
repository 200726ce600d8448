using Corvane.Race.Net;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>What makes a racer faster or slower than its handling: pads, gates, slipstreams, hits, the road's edge; and the rings it holds.</summary>
public sealed partial class CharacterParameters
{
    /// <summary>How long a scrape along the edge lasts after the last touch.</summary>
    private const float GrindingSeconds = 0.5f;

    /// <summary>The movement reports the speed across the edge once a step, and that grows with the step: what it costs is meant for this one.</summary>
    private const float GrindingStepSeconds = 1f / 60;

    private const float SpeedGateAdditionalSpeed = 20;
    private const float SpeedGateDurationInSecs = 2;

    private float m_grindingTimer;

    public bool IsGrinding => m_grindingTimer > 0;

    public float DashpadDurationInSecs => m_race.DashpaddingDurationInSecs;

    public float DashpadChargedDurationInSecs => m_race.DashpaddingChargedDurationInSecs;

    public float SkimBoostDurationInSecs => m_race.SkimBoostDurationInSecs;

    /// <summary>The share of its speed from which on a racer pulls slowed team-mates along.</summary>
    public float SkimBoostSpeedFactor => m_race.SkimBoostSpeedFactor;

    public float SlipstreamDurationInSecs => m_race.SlipstreamDurationInSecs;

    /// <summary>Percent of its speed from which on a racer leaves a slipstream.</summary>
    public float SlipstreamActivateSpeedPercent => m_race.SlipstreamActivateSpeedPercent;

    private static RunData RunData => RaceScene.Session.CurrentRunData;

    /// <summary>Makes the racer faster for a while. A smaller boost on top of a larger one only makes that last longer.</summary>
    public void TriggerSpeedBoost(float additionalSpeed, float duration)
    {
        if (Ghosted)
        {
            return;
        }
        m_speedBoostTimer = m_speedBoostDuration = duration;
        m_speedBoostAddition = Math.Max(m_speedBoostAddition, additionalSpeed);
        m_speedOverrideTimer = 0;
        m_boostSplineInfluence = Math.Max(0, m_race.BoostSplineInfluence);
    }

    public void ClearSpeedBoost()
    {
        (m_speedBoostAddition, m_speedBoostTimer, m_speedBoostDuration) = (0, 0, 0);
        (m_boostSplineInfluence, m_dashpadSplineInfluence, m_speedGateSplineInfluence) = (0, 0, 0);
    }

    public bool TriggerDashpadding(bool isCharged)
    {
        if (Ghosted)
        {
            return false;
        }
        TriggerSpeedBoost(isCharged ? m_race.DashpaddingChargedAdditionalSpeed : m_race.DashpaddingAdditionalSpeed, isCharged ? DashpadChargedDurationInSecs : DashpadDurationInSecs);
        m_dashpadSplineInfluence = Math.Max(0, m_race.DashpaddingSplineInfluence);
        CountForPlayer("Use", "Dashpad", isCharged ? "Charged" : "Uncharged");
        return true;
    }

    public bool TriggerSpeedGate()
    {
        if (Ghosted)
        {
            return false;
        }
        TriggerSpeedBoost(SpeedGateAdditionalSpeed, SpeedGateDurationInSecs);
        m_speedGateSplineInfluence = Math.Max(0, m_race.SpeedGateSplineInfluence);
        if (m_character.IsFriendlyDominant)
        {
            RunData.TriggeredSpeedGate();
        }
        return true;
    }

    public bool TriggerManualSpeedBoost(float additionalSpeed, float durationSec)
    {
        TriggerSpeedBoost(additionalSpeed, durationSec);
        return !Ghosted;
    }

    /// <summary>Draws the racer on while it drives in another one's slipstream; to be renewed every frame.</summary>
    public void TriggerSlipstream(float? percentage = null)
    {
        if (!Ghosted)
        {
            float bonus = (percentage ?? m_race.SlipstreamVelocityBoostPercentage) * 0.01f * TrackMaxSpeed;
            m_slipstreamAdditionalSpeed = Math.Max(m_slipstreamAdditionalSpeed, bonus);
        }
    }

    /// <summary>Brings a racer that was slowed back to its speed and beyond.</summary>
    public bool TriggerSkimBoost()
    {
        if (Ghosted || !DamageModifierActive)
        {
            return false;
        }
        CountForPlayer("Trigger", "SkimBoost");
        DamageModifierActive = false;
        SetSpeed(TrackMaxSpeed, SpeedOverrideType.Boost);
        TriggerSpeedBoost(m_race.DashpaddingAdditionalSpeed, DashpadDurationInSecs);
        return true;
    }

    /// <summary>An explosion holds the racer at a speed for a while.</summary>
    public void OnDamageExplosive(float speedOverride, float duration)
    {
        TriggerDamageModifier();
        SetSpeed(speedOverride, SpeedOverrideType.Damage, duration);
    }

    /// <summary>Slows the racer as it runs into something.</summary>
    public void TriggerHit(ObstacleCollision.Density density)
    {
        float reduction = density switch
        {
            ObstacleCollision.Density.Large => m_obstacleCollisionLargeSpeedReduction,
            ObstacleCollision.Density.Medium => m_obstacleCollisionMediumSpeedReduction,
            ObstacleCollision.Density.Small => m_obstacleCollisionSmallSpeedReduction,
            _ => 0,
        };
        if (density != ObstacleCollision.Density.None)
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
        if (GrindPenaltyEnabled)
        {
            SetSpeed(Math.Clamp(Math.Min(CurrentSpeed, TrackSpeed) - (m_grindSpeedReduction * collisionPenalty * GrindingStepSeconds), 0, TrackMaxSpeed), SpeedOverrideType.EdgeGrind);
        }
        if (begins)
        {
            m_character.ActivateEffect(side == TrackConstants.Direction.Left ? CharacterEffectType.CharacterTrackEdgeGrindLeft : CharacterEffectType.CharacterTrackEdgeGrindRight, true);
            CountForPlayer("Trigger", "EdgeGrind");
        }
        TriggerDamageModifier();
        return begins;
    }

    public void TriggerDamageModifier()
    {
        if (!Ghosted)
        {
            EndDrifting(endBoost: true);
            (m_inStartingPhase, DamageModifierActive) = (false, true);
        }
    }

    public void CollectRing()
    {
        RingsCollected = Math.Min(RingsCollected + 1, m_maximumRings);
        if (m_character.IsFriendlyDominant)
        {
            RunData.AddRings(1);
        }
    }

    public void LoseRings()
    {
        RingsCollected = 0;
        if (m_character.IsFriendlyDominant)
        {
            RunData.LoseRings();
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

    private void CountForPlayer(string one, string two, string? three = null)
    {
        if (m_character.IsFriendlyDominant)
        {
            RunData.IncreaseRunStat(one, two, three);
        }
    }
}
