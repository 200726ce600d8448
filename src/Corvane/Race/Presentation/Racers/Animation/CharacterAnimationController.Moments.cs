/*
 * Turns moments of a race into parameters of the animators: one-off events become triggers,
 * lasting states become bools, and measured values become floats. Each call goes through the
 * SetTrigger, SetBool and SetFloat of the other half of this class, which hash the name and pass
 * it to whichever of the three animators are present. States come in pairs of calls that begin and
 * end them, and Reset calls many of the ending ones even when nothing had begun, so these must
 * stay harmless at rest. DriverPose reads speed, direction and steering back from its animator.
 */
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>The names by which animators know what happens to a racer.</summary>
public sealed partial class CharacterAnimationController
{
    /// <summary>
    /// The strength handed to CameraWobble when the local player hits a mine on the road.
    /// </summary>
    private const float MineWobble = 5;

    public void StartRunning() => SetTrigger("On_Start[Trigger]");

    public void TriggerRaceFinished(bool won) => SetTrigger(won ? "On_PlayerWin" : "On_PlayerLose");

    public void TriggerCelebration() => SetTrigger("On_Celebrate");

    public void TriggerIntro(bool isShort) => SetTrigger(isShort ? "On_Intro_Short" : "On_Intro");

    public void TriggerIntroLookAround() => SetTrigger("On_Look_At[Trigger]");

    public void TriggerSkipIntro() => SetTrigger("On_SkipIntro");

    public void TriggerIdleBreaker() => SetTrigger("On_IdleBreaker");

    // how it drives

    public void SetSpeedProgress(float share) => SetFloat(s_speed, share);

    public void SetTiltValue(float tilt) => SetFloat(s_tilt, tilt, LeanDampTime);

    /// <summary>
    /// Unlike the raw steering value below, this one is damped over 0.01 seconds, using Time.Delta,
    /// so one call need not bring the animators all the way to the given direction.
    /// </summary>
    public void SetDirection(float direction) => SetFloat(s_direction, direction, DirectionDampTime);

    public void SetSteering(float steering) => SetFloat(s_steering, steering);

    /// <summary>
    /// The three flags are written together at every call, so a caller has to pass the whole state
    /// of the drift; passing false for all of them ends it.
    /// </summary>
    public void SetDrift(bool isDrifting, bool isBoostReady, bool isBoosting)
    {
        SetBool(s_drift, isDrifting);
        SetBool(s_driftBoostReady, isBoostReady);
        SetBool(s_driftBoosting, isBoosting);
    }

    public void TriggerBoost() => SetTrigger("On_BoostJolt");

    /// <summary>
    /// Dashing runs in three steps: this begins it, EndingDashing marks its last stretch while
    /// Enable_Dashing stays true, and TriggerExitDashing clears both flags.
    /// </summary>
    public void TriggerEnterDashing()
    {
        SetTrigger("On_EnterDashing");
        SetBool("Enable_Dashing", true);
    }

    public void EndingDashing() => SetBool("Enable_DashingEnding", true);

    public void TriggerExitDashing()
    {
        SetTrigger("On_ExitDashing");
        SetBool("Enable_Dashing", false);
        // Cleared here because EndingDashing only ever sets it; otherwise the next dash would
        // begin with its ending already on.
        SetBool("Enable_DashingEnding", false);
    }

    // off the ground

    public void EnterJump()
    {
        // The same name is used as a bool and as a trigger: the bool holds until ExitJump, the
        // trigger marks the moment of take-off.
        SetBool("Enable_Jump[Bool]", true);
        SetTrigger("Enable_Jump[Bool]");
    }

    public void ExitJump() => SetBool("Enable_Jump[Bool]", false);

    public void SetJumpToApex(float share) => SetFloat("Jump_To_Apex[Float]", share);

    public void SetFall(float value) => SetFloat("Falling_Value", value);

    public void SetSpringJumpValue(float value) => SetFloat("Spring_Jump_Value", value);

    public void SetSpringToGround(bool enable) => SetBool("Enable_Spring_To_Ground", enable);

    public void TriggerLanding()
    {
        // The jump flag goes down before the landing is announced, so animators don't see a
        // landing while still told to be in the air. The two landing triggers below leave the flag
        // alone.
        ExitJump();
        SetTrigger("On_Land[Trigger]");
    }

    public void TriggerLandFromJump() => SetTrigger("On_JumpLand");

    public void TriggerLandFromFall() => SetTrigger("On_FallLand");

    public void TriggerFallIntoGap() => SetTrigger("On_Run_Into_Gap");

    public void TriggerDeathFalling() => SetTrigger("On_Death_Fall[Trigger]");

    // hits

    public void TriggerObstacleHit(ObstacleCollision.Density density)
    {
        // None sends nothing, Large sends the front crash, and any other density sends the same
        // stumble as the edge of the track.
        if (density != ObstacleCollision.Density.None)
        {
            SetTrigger(density == ObstacleCollision.Density.Large ? "On_FrontCrash" : "On_StumbleOn");
        }
    }

    public void TriggerTrackEdgeHit() => SetTrigger("On_StumbleOn");

    public void TriggerExplosiveHit() => SetTrigger("On_BackCrash");

    public void TriggerStumble() => SetTrigger("On_Stumble[Trigger]");

    public void TriggerElectrocute() => SetTrigger("On_Electrocute[Trigger]");

    public void Explode() => SetTrigger("On_Explosion[Trigger]");

    public void EndExplode() => SetTrigger("On_Explosion_End[Trigger]");

    public void TriggerSlam() => SetTrigger("On_Slam");

    public void TriggerSlamEnd() => SetTrigger("On_SlamEnd");

    public void TriggerReboundDeath() => SetTrigger("On_Death_Rebound");

    public void TriggerDeathFinish() => SetTrigger("On_Death");

    public void TriggerTripDeath() => SetTrigger("On_Death_Trip");

    public void Revive() => SetTrigger("On_Revive");

    public void TriggerHitPowerupMine() => SetTrigger("On_Kill_Mine");

    /// <summary>The player also feels it.</summary>
    public void TriggerHitObstacleMine()
    {
        SetTrigger("On_Kill_Mine");
        // The trigger is the same as for a mine from a power-up; only the camera differs. Without
        // a racer, which Initialise allows, or for a racer other than the local player, the view
        // stays still.
        if (m_character != null && m_character.IsLocalPlayer)
        {
            CameraWobble.WobbleCamera(MineWobble);
        }
    }

    // what it takes and loses

    public void RingCollected() => SetTrigger("On_Ring_Collect");

    public void OrbCollected() => SetTrigger("On_Orb_Collect");

    public void MagnetCollect()
    {
        // Bools for having and having lost the magnet are kept opposite, so that just one is true
        // after either call. The magnet alone among these pairs also fires a trigger on
        // collecting, under the same name as its bool.
        SetEither("On_Magnet_Collect", "On_Magnet_Expire");
        SetTrigger("On_Magnet_Collect");
    }

    public void MagnetExpire() => SetEither("On_Magnet_Expire", "On_Magnet_Collect");

    public void ShieldCollect() => SetEither("On_Shield_Collect", "On_Shield_Expire");

    public void ShieldExpire() => SetEither("On_Shield_Expire", "On_Shield_Collect");

    public void SmashCollect() => SetEither("On_Smash_Collect", "On_Smash_Expire");

    public void SmashExpire() => SetEither("On_Smash_Expire", "On_Smash_Collect");

    public void ScoreDoublerCollect() => SetEither("On_ScoreDoubler_Collect", "On_ScoreDoubler_Expire");

    public void ScoreDoublerExpire() => SetEither("On_ScoreDoubler_Expire", "On_ScoreDoubler_Collect");

    public void LargeRingsCollect() => SetTrigger("On_Large_Rings_Collect");

    public void SmallRingsCollect() => SetTrigger("On_Small_Rings_Collect");

    public void HardCurrencyACollect() => SetTrigger("On_HardCurrencyA_Collect");

    public void BankRings(int count)
    {
        // The amount is written before the trigger, so that whatever the trigger starts can
        // already read how many rings were banked.
        SetFloat("Amount_Bank_Rings", count);
        SetTrigger("On_Bank_Rings");
    }

    // what drivers can do

    public void OnBonusAbility1Unlocked() => SetBool("On_Bonus_Ability_1_Unlocked", true);

    /// <summary>
    /// Both bonus flags are only raised here, and Reset does not lower them, so an unlocked ability
    /// outlasts a reset.
    /// </summary>
    public void OnBonusAbility2Unlocked() => SetBool("On_Bonus_Ability_2_Unlocked", true);

    public void UpgradableAbilityLevel(float level)
    {
        // Only a changed level reaches the animators, which spares three writes when callers
        // repeat it. The remembered level begins at 0, so a first call with 0 writes nothing and
        // relies on the animators starting there too.
        if (level != m_abilityLevel)
        {
            m_abilityLevel = level;
            SetFloat("Upgradable_Ability_Level", level);
        }
    }

    public void SetFlimmoReviveTrigger() => SetTrigger("On_Flimmo_Ability");

    public void TriggerForceFlimmoRevive() => SetTrigger("On_Force_Flimmo_Revive");

    public void ProtectedCombo() => SetTrigger("On_Protected_Combo");

    public void ReverseControls() => SetTrigger("On_Controls_Reversed");

    public void Hooped() => SetTrigger("On_Hooped");

    public void TriggerSmashModeKill() => SetTrigger("On_Dash_Kill");

    public void TriggerKillRollbot() => SetTrigger("On_Kill_Rollbot");

    public void TriggerKillCrab() => SetTrigger("On_Kill_Crab");

    public void TriggerKillBee() => SetTrigger("On_Kill_Bee");

    public void TriggerKillBeeAttack() => SetTrigger("On_Kill_BeeAttack");

    public void PassedRollbot() => SetTrigger("On_PassedRollbot");

    // other ways than the road

    public void EnterRoll()
    {
        // The bool keeps the roll going until ExitRoll, while the triggers mark its start.
        // TriggerRollPFX stands apart so that its effect can be fired again without starting a new
        // roll.
        SetBool("Enable_Roll[Bool]", true);
        SetTrigger("On_Roll");
        SetTrigger("On_RollStart_PFX");
        TriggerRollPFX();
    }

    public void TriggerRollPFX() => SetTrigger("On_Roll_PFX");

    public void ExitRoll() => SetBool("Enable_Roll[Bool]", false);

    public void GoingToRails() => SetTrigger("On_GoingToRails");

    public void TriggerRailsHop() => SetTrigger("On_Rail_Hop[Trigger]");

    public void EnterRailGlide() => SetBool("????", true);

    public void ExitRailGlide() => SetBool("????", false);

    public void EnterRailJump() => SetBool("Enable_Rail_Jump", true);

    public void ExitRailJump() => SetBool("Enable_Rail_Jump", false);

    public void JumpOnArcwire()
    {
        SetEither("On_Enable_Arcwire", "On_Disable_Arcwire");
        // Direction is set to 0 on getting on and again on leaving, so no ride starts with the
        // sideways value of the one before.
        SetArcwireDirection(0);
    }

    public void SetArcwireDirection(float direction) => SetFloat("Arcwire_Direction_Value", direction);

    /// <summary>
    /// Also called by Reset, so after Initialise the disabling bool is true and the enabling one
    /// false, even for a racer that never touched a wire.
    /// </summary>
    public void LeaveArcwire()
    {
        SetEither("On_Disable_Arcwire", "On_Enable_Arcwire");
        SetArcwireDirection(0);
    }

    public void EnableTransitionRun() => SetBool("Enable_Transition_Run", true);

    public void DisableTransitionRun() => SetBool("Enable_Transition_Run", false);

    public void EnterRewind() => SetBool("Rewind", true);

    public void ExitRewind() => SetBool("Rewind", false);

    public void EnterTunnel() => SetTrigger("On_EnterTunnel");

    public void ExitTunnel() => SetTrigger("On_ExitTunnel");

    public void ToggleWind() => SetTrigger("On_Wind[Trigger]");

    public void ToggleWindOff() => SetTrigger("On_Wind_End[Trigger]");
}
