using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>How a racer steers, drifts, and charges a boost by drifting.</summary>
public sealed partial class CharacterParameters
{
    private static readonly CharacterEffectType[] s_chargeEffects =
    [
        CharacterEffectType.CharacterDriftBoostChargePhase0, CharacterEffectType.CharacterDriftBoostChargePhase1,
        CharacterEffectType.CharacterDriftBoostChargePhase2, CharacterEffectType.CharacterDriftBoostChargePhase3,
    ];

    private float m_oversteering;
    private float m_driftingTimer;
    private float m_driftBoostTimer;
    private double m_driftEndTime;
    private bool m_hyperDriftActive;
    private int m_driftBoostChargePhase = -1;
    private CharacterEffectType m_driftEffectPlaying;

    /// <summary>Comes when a drift has charged a boost.</summary>
    public FastAction? DriftBoostReadyCallback { get; set; }

    /// <summary>Comes when a drift has charged the greater boost that some teams earn.</summary>
    public FastAction? HyperDriftBoostReadyCallback { get; set; }

    /// <summary>Degrees a second by which the racer turns, positive to the right.</summary>
    public float SteeringAngle { get; private set; }

    public bool IsDrifting { get; private set; }

    public bool IsDriftBoosting => m_driftBoostTimer > 0;

    public bool IsDriftBoostReady => m_driftingTimer >= m_driftBoostActivationTime;

    public bool IsHyperDriftBoostReady => HasDriftPerk && m_driftingTimer >= m_hyperDriftBoostActivationTime;

    /// <summary>Whether drifting on brings nothing more.</summary>
    public bool IsDriftChargeMaxed => HasDriftPerk ? IsHyperDriftBoostReady : IsDriftBoostReady;

    /// <summary>How much of a boost the drift has charged, from 0 to 1.</summary>
    public float DriftBoostCharge => IsDrifting ? Math.Min(1, m_driftingTimer / m_driftBoostActivationTime) : 0;

    public float SteeringMaxAngle => IsDrifting ? Defaults.DriftSteeringMaxAngle : Defaults.SteeringMaxAngle;

    /// <summary>How far the kart stands across its way.</summary>
    public float OversteeringAngle => m_oversteering * OversteeringMaxAngle;

    /// <summary>Not in the frame in which a drift ended, and only near full steering.</summary>
    public bool CanEnterDrifting => Time.Now > m_driftEndTime && Math.Abs(SteeringAngle) >= Defaults.SteeringDriftBeginAngleThreshold;

    private static CharacterDefaultParameters Defaults => CharacterDefaultParameters.Instance!;

    private bool HasDriftPerk => ActiveFullSynergyPerk == SynergyFullTeamPerk.DriftBoostTier;

    private float OversteeringMaxAngle => IsDrifting ? Defaults.DriftOversteeringMaxAngle : Defaults.OversteeringMaxAngle;

    public void ResetSteering() => SteeringAngle = 0;

    /// <summary>Turns the steering towards what the driver asks for, from -1 to 1, and returns that as it was used.</summary>
    /// <param name="turnAngle">What the driver asks for.</param>
    /// <param name="dt">Seconds of this step.</param>
    /// <param name="smoothSteering">Set for the player; computer drivers steer straight to their angle.</param>
    public float UpdateSteering(float turnAngle, float dt, bool smoothSteering)
    {
        if (smoothSteering)
        {
            turnAngle = Defaults.GetSteeringInputFalloff(turnAngle);
            (float target, float rate) = IsDrifting
                ? (Defaults.GetDriftSteeringAngle(CurrentSpeed, turnAngle),
                    Defaults.GetDriftSteeringRate(CurrentSpeed, turnAngle == 0 ? m_driftSteeringReturnDegPerSec : m_driftSteeringTrackingDegPerSec))
                : (Defaults.GetSteeringAngle(CurrentSpeed, turnAngle),
                    Defaults.GetSteeringRate(CurrentSpeed, turnAngle == 0 ? m_steeringReturnDegPerSec : m_steeringTrackingDegPerSec));
            SteeringAngle = Maths.MoveTowards(SteeringAngle, target, rate * dt);
        }
        else
        {
            SteeringAngle = SteeringMaxAngle * turnAngle;
        }
        if (IsDrifting)
        {
            UpdateDrifting(dt);
        }
        else if (IsDriftBoosting)
        {
            m_driftBoostTimer -= dt;
            if (m_driftBoostTimer <= 0)
            {
                EndDriftBoost();
            }
        }
        else
        {
            TriggerDrifting();
            m_driftingTimer = 0;
        }
        return turnAngle;
    }

    /// <summary>Turns the kart across its way, further in a drift.</summary>
    public void UpdateOversteeringAngle(float turnAngle, float dt)
    {
        float target, rate;
        if (IsDrifting)
        {
            target = Defaults.GetDriftOversteeringAngle(CurrentSpeed, turnAngle);
            rate = Defaults.GetDriftOversteeringRate(CurrentSpeed, turnAngle == 0 ? m_driftOversteeringReturnDegPerSec : m_driftOversteeringTrackingDegPerSec);
        }
        else
        {
            target = Defaults.GetOversteeringAngle(CurrentSpeed, turnAngle);
            float wanted = turnAngle == 0 ? m_oversteeringReturnDegPerSec : m_oversteeringTrackingDegPerSec;
            rate = m_character.IsFriendlyDominant ? Defaults.GetOversteeringRate(CurrentSpeed, wanted) : Defaults.GetOversteeringRateForAI(CurrentSpeed, wanted);
        }
        m_oversteering = Maths.MoveTowards(OversteeringAngle, target, rate * dt) / OversteeringMaxAngle;
    }

    public void TriggerDrifting()
    {
        if (!IsDrifting && CanEnterDrifting)
        {
            IsDrifting = true;
            SetChargePhase(0);
        }
    }

    /// <summary>Ends a drift without a boost; on a hit a running boost ends too.</summary>
    public void EndDrifting(bool endBoost)
    {
        bool cancels = IsDrifting && !IsDriftBoosting;
        (IsDrifting, m_driftEndTime, m_driftingTimer) = (false, Time.Now, 0);
        SetChargePhase(-1);
        m_character.ActivateEffect(CharacterEffectType.CharacterDriftBoostReady, false);
        m_character.ActivateEffect(CharacterEffectType.CharacterHyperDriftBoostReady, false);
        if (endBoost && IsDriftBoosting)
        {
            EndDriftBoost();
        }
        if (endBoost && cancels)
        {
            ActivateDriftEffect(CharacterEffectType.CharacterDriftBoostChargeCancelled, true);
        }
    }

    private void UpdateDrifting(float dt)
    {
        (bool wasMaxed, bool wasReady, bool wasHyperReady) = (IsDriftChargeMaxed, IsDriftBoostReady, IsHyperDriftBoostReady);
        m_driftingTimer += dt;
        if (Math.Abs(SteeringAngle) < Defaults.SteeringDriftEndAngleThreshold)
        {
            if (IsDriftBoostReady || IsHyperDriftBoostReady)
            {
                TriggerDriftBoost(IsHyperDriftBoostReady);
            }
            EndDrifting(endBoost: false);
        }
        else if (wasMaxed)
        {
            return;
        }
        else if (!wasHyperReady && IsHyperDriftBoostReady)
        {
            HyperDriftBoostReadyCallback.Invoke();
            SetChargePhase(-1);
            ActivateDriftEffect(CharacterEffectType.CharacterHyperDriftBoostReady, true);
        }
        else if (!wasReady && IsDriftBoostReady)
        {
            DriftBoostReadyCallback.Invoke();
            SetChargePhase(-1);
            ActivateDriftEffect(CharacterEffectType.CharacterDriftBoostReady, true);
        }
        else
        {
            SetChargePhase((int)(m_driftingTimer * Defaults.DriftBoostChargeIntervals / m_driftBoostActivationTime));
        }
    }

    /// <summary>Lets go of what the drift has charged. Only a team's leader has the greater boost; others with the perk get the usual one.</summary>
    private void TriggerDriftBoost(bool hyper)
    {
        m_hyperDriftActive = hyper && m_hyperDriftBoostDurationInSecs > 0;
        (float speed, float duration) = m_hyperDriftActive
            ? (m_hyperDriftBoostAdditionalSpeed, m_hyperDriftBoostDurationInSecs)
            : (m_driftBoostAdditionalSpeed, m_driftBoostDurationInSecs);
        TriggerSpeedBoost(speed, duration);
        m_driftBoostTimer = duration;
        if (duration > 0)
        {
            CountForPlayer("Trigger", "DriftBoost", RunData.TeamOnlineKey());
            ActivateDriftEffect(m_hyperDriftActive ? CharacterEffectType.CharacterHyperDriftBoostTriggered : CharacterEffectType.CharacterDriftBoostTriggered, true);
            m_character.ActivateEffect(CharacterEffectType.CharacterHyperDriftBoostReady, false);
            m_character.ActivateEffect(CharacterEffectType.CharacterDriftBoostReady, false);
            m_character.AnimationController.TriggerBoost();
        }
    }

    private void EndDriftBoost()
    {
        (m_driftBoostTimer, m_hyperDriftActive) = (0, false);
        m_character.ActivateEffect(CharacterEffectType.CharacterHyperDriftBoostTriggered, false);
        m_character.ActivateEffect(CharacterEffectType.CharacterDriftBoostTriggered, false);
        ActivateDriftEffect(CharacterEffectType.CharacterDriftBoostFinished, true);
    }

    /// <summary>Shows how far the boost is charged; -1 shows nothing.</summary>
    private void SetChargePhase(int phase)
    {
        if (phase == m_driftBoostChargePhase)
        {
            return;
        }
        m_driftBoostChargePhase = phase;
        for (int i = 0; i < s_chargeEffects.Length; i++)
        {
            if (phase < 0 || i == phase)
            {
                ActivateDriftEffect(s_chargeEffects[i], i == phase);
            }
        }
    }

    /// <summary>Starts or stops an effect of drifting. A boost is always announced first, also one that came without being charged to the end.</summary>
    private void ActivateDriftEffect(CharacterEffectType effect, bool play)
    {
        CharacterEffectType ready = effect switch
        {
            CharacterEffectType.CharacterDriftBoostTriggered => CharacterEffectType.CharacterDriftBoostReady,
            CharacterEffectType.CharacterHyperDriftBoostTriggered => CharacterEffectType.CharacterHyperDriftBoostReady,
            _ => 0,
        };
        if (play && ready != 0 && m_driftEffectPlaying != ready)
        {
            ActivateDriftEffect(ready, true);
        }
        if (play && effect == CharacterEffectType.CharacterHyperDriftBoostReady)
        {
            m_character.ActivateEffect(CharacterEffectType.CharacterDriftBoostReady, false);
        }
        m_character.ActivateEffect(effect, play);
        m_driftEffectPlaying = play ? effect : m_driftEffectPlaying;
    }
}
