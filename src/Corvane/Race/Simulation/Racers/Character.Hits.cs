using Corvane.Data.PowerUps;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Track;
using Corvane.Ui.Feedback;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>What weapons, obstacles and the road's edge do to a racer, and how it is spared.</summary>
public partial class Character
{
    /// <summary>Seconds. No hit is worse, whatever another game says.</summary>
    private const float LongestDamage = 10;

    private readonly int[] m_ignoredLayerCollisions = new int[32];
    private bool m_shouldQueueDamage;
    private (float SpeedOverride, float Duration)? m_queuedDamage;

    /// <summary>What the last weapon that seemed to reach the racer here would look like.</summary>
    private CharacterEffectType m_lastHitEffect = CharacterEffectType.CharacterWeaponHit;

    /// <summary>Comes when a power-up of this racer starts or ends.</summary>
    public FastAction<Weapon, bool>? OnWeaponTriggered { get; set; }

    /// <summary>Comes when a weapon begins or ceases to aim at this racer.</summary>
    public FastAction<Weapon, bool>? OnWeaponTargeted { get; set; }

    public Invincibility Invincibility => field ??= new Invincibility(this);

    public PowerupBoostComponent PowerupBoostComponent => field ??= new PowerupBoostComponent(this);

    /// <summary>The racer that this one aims at, or null.</summary>
    public virtual Character? TargetCharacter => null;

    /// <summary>
    /// Whether this game decides what weapons do to the racer. Whoever drives it does, since it is for certain where that game has it: all others hear of its hits, so
    /// that everybody sees the same ones.
    /// </summary>
    private bool IsJudgedHere => IsLocal || SessionPlayer is not { Online: true };

    private MagnetComponent Magnet => field ??= new MagnetComponent(this);

    /// <summary>A weapon reaches the racer; false when it passes through.</summary>
    /// <param name="modifier">How many times the power-up's damage it does.</param>
    /// <param name="aggressorId">The session index of whoever used it.</param>
    /// <param name="weapon">The power-up.</param>
    /// <param name="effectType">What the hit looks like.</param>
    public bool OnWeaponHit(float modifier, int aggressorId, Glimlet weapon, CharacterEffectType effectType)
    {
        if (HasModifier(Modifier.SlipstreamMayhemLeader))
        {
            return false;
        }
        if (!IsJudgedHere)
        {
            m_lastHitEffect = effectType;
            return true;                                                    // the weapon is used up either way
        }
        if (Invincibility.IsInvincible)
        {
            CountForPlayer("HitAvoidedWithInvincibility", weapon.GetString());
            return true;
        }
        float full = GlimletDefinition.Get(weapon)?.DamageDuration ?? 0;
        float duration = DamageDuration(full * modifier, full * m_race.DamageMinDurationPercent, aggressorId);
        SessionPlayer?.GetActionMessage<CharacterDamageExplosiveActionMessage>(ActionType.CharacterDamageExplosive)?.Send(duration, aggressorId, weapon);
        if (IsLocalPlayer)
        {
            CountForPlayer("HitBy", weapon.GetString());
        }
        Suffer(duration, aggressorId, weapon, effectType);
        return true;
    }

    /// <summary>The game that drives the racer says that a weapon has hit it.</summary>
    public void OnHitElsewhere(float duration, int aggressorId, Glimlet weapon)
    {
        if (!IsJudgedHere)
        {
            RaceScene.Weapons.UseUp(weapon, aggressorId, this);
            Suffer(Math.Clamp(duration, 0, LongestDamage), aggressorId, weapon, m_lastHitEffect);
        }
    }

    private void Suffer(float duration, int aggressorId, Glimlet weapon, CharacterEffectType effectType)
    {
        QXEventDispatch.GenerateEvent(EventNames.CharacterHit, CharacterSessionIndex, weapon, ObstacleCollision.Density.None);
        CountHit(aggressorId, weapon);
        Invincibility.Trigger(duration + m_race.DamageInvincibleBuffer, flash: true, playEffect: false);
        ActivateEffect(effectType, true);
        AnimationController.TriggerExplosiveHit();
        Audio.TriggerExplosiveHit();
        TakeDamage(GlimletDefinition.Get(weapon)?.DamageSpeedOverride ?? 0, duration);
        TellOfHit(RaceScene.Session.GetPlayer(aggressorId), weapon);
        LoseRings();
    }

    private void LoseRings()
    {
        int lost = Params.RingsCollected;
        Params.LoseRings();
        RingExplosion.Instance!.TriggerRingLoss(this, lost);
    }

    /// <summary>Lets the player read who hit this racer; what rivals do to each other in one team stays among them.</summary>
    public void TellOfHit(SessionPlayer? aggressor, Glimlet weapon)
    {
        if (aggressor is null || SessionPlayer is not { } victim || (!victim.IsFriendly && !aggressor.IsFriendly && aggressor.TeamID == victim.TeamID))
        {
            return;
        }
        FeedbackMessageTypes type = IsLocalPlayer && aggressor == victim ? FeedbackMessageTypes.LocalAttacksSelf
            : victim.IsFriendly ? FeedbackMessageTypes.NetworkAttacksLocal
            : aggressor.IsFriendly ? FeedbackMessageTypes.LocalAttacksNetwork
            : FeedbackMessageTypes.NetworkAttacksNetwork;
        FeedbackMessageDispatcher.GenerateAttackFeedbackMessage(type, aggressor.CharacterId, aggressor.TeamID, victim.CharacterId, victim.TeamID, weapon, didBreakShield: false);
    }

    /// <summary>The racer runs into something in its way; false when that does not touch it.</summary>
    public bool TakeObstacleHit(ObstacleCollision.Density density, CharacterEffectType effectType)
    {
        if (HasModifier(Modifier.SlipstreamMayhemLeader))
        {
            return false;
        }
        Params.TriggerHit(density);
        QXEventDispatch.GenerateEvent(EventNames.CharacterHit, CharacterSessionIndex, (Glimlet)0, density);
        ActivateEffect(effectType, true);
        AnimationController.TriggerObstacleHit(density);
        Audio.TriggerExplosiveHit();
        return true;
    }

    /// <summary>The racer scrapes along the road's edge with a speed across it.</summary>
    public void TakeTrackEdgeHit(float collisionPenalty, TrackConstants.Direction side)
    {
        if (!PowerupBoostComponent.IsActive && Params.TriggerGrinding(collisionPenalty, side))
        {
            AnimationController.TriggerTrackEdgeHit();
            Audio.TriggerTrackEdgeHit();
        }
    }

    public override void CollectRing()
    {
        Params.CollectRing();
        AnimationController.RingCollected();
        Audio.TriggerRing();
        ActivateEffect(CharacterEffectType.CharacterRingPickup, true);
    }

    /// <summary>Lets the racer draw things to itself, or no longer.</summary>
    public void SetMagnetMode(bool activate, float rangeSqr, MagnetComponent.MagneticObject kinds)
    {
        if (activate)
        {
            AnimationController.MagnetCollect();
            Magnet.Activate(kinds, rangeSqr);
        }
        else
        {
            AnimationController.MagnetExpire();
            Magnet.Disable();
        }
    }

    /// <summary>Makes the racer a ghost by its own power-up, or ends that.</summary>
    public void TriggerPowerupEffect(Glimlet powerup, bool active)
    {
        if (powerup == Glimlet.ShieldGhost)
        {
            Params.GhostPowerupActive = active;
        }
    }

    /// <summary>Makes the racer a ghost by a power-up near it, or ends that.</summary>
    public void TriggerPowerupInRange(Glimlet powerup, bool active)
    {
        if (powerup == Glimlet.ShieldGhost && Params.GhostEffectActive != active)
        {
            Params.GhostEffectActive = active;
            ActivateEffect(CharacterEffectType.CharacterPowerupGhosted, active);
        }
    }

    /// <summary>Lets the racer pass through everything on a layer, until as many calls have taken that back.</summary>
    public void AddIgnoredLayerCollision(int layer) => ChangeIgnored(layer, 1);

    public void RemoveIgnoredLayerCollision(int layer) => ChangeIgnored(layer, -1);

    public void ResetIgnoredLayerCollision(int layer) => ChangeIgnored(layer, int.MinValue);

    private void ChangeIgnored(int layer, int change)
    {
        if (layer >= 0 && layer < m_ignoredLayerCollisions.Length)
        {
            m_ignoredLayerCollisions[layer] = (int)Math.Max(0, (long)m_ignoredLayerCollisions[layer] + change);
        }
    }

    /// <summary>Rings in hand soften the blow; some drivers hit harder than others.</summary>
    private float DamageDuration(float full, float least, int aggressorId)
    {
        int rings = Params.RingsCollected;
        float reduction = rings < 1 ? 0 : m_race.DamageDurationBaseReductionInSecs + (Params.DamageDurationRingReduction * rings);
        return Math.Max(full - reduction, least) * DamageMultiplierOf(aggressorId);
    }

    private static float DamageMultiplierOf(int aggressorId) => RaceScene.Racers.GetCharacterFromSessionIndex(aggressorId).OrNull()?.Params.DamageDurationMultiplier ?? 1;

    /// <summary>The player's team has hit a rival. Every game sees all hits, so that each counts those of its own team.</summary>
    private void CountHit(int aggressorId, Glimlet weapon)
    {
        if (SessionPlayer is not { IsFriendly: false } || RaceScene.Session.GetPlayer(aggressorId) is not { IsFriendly: true })
        {
            return;
        }
        if (aggressorId == RaceScene.Session.PlayerIndex)
        {
            RunData.IncreaseRunStat("Hit", weapon.GetString());
        }
        if (DamageMultiplierOf(aggressorId) > 1)                            // only team-mates hit harder, never their leader
        {
            RunData.IncreaseRunStat("Use", "SuperDamage");
        }
    }

    /// <summary>A racer in a jump flies on and is slowed once it is back on the road.</summary>
    private void TakeDamage(float speedOverride, float duration)
    {
        if (m_shouldQueueDamage)
        {
            m_queuedDamage ??= (speedOverride, duration);
        }
        else
        {
            Params.OnDamageExplosive(speedOverride, duration);
        }
    }

    private void UpdateQueuedDamage()
    {
        RuntimeTrackPiece? piece = TrackMovementController.CurrentTrackPiece;
        m_shouldQueueDamage = TrackMovementController.TrackType == KnotTrackType.Jump
            || piece?.ContainsMarkupType(TrackMarkupTypes.DamageDelay, TrackMovementController.SplineDistance) == true;
        if (m_queuedDamage is { } damage && !m_shouldQueueDamage)
        {
            m_queuedDamage = null;
            Params.OnDamageExplosive(damage.SpeedOverride, damage.Duration);
        }
    }

    private void CountForPlayer(string one, string two)
    {
        if (IsLocalPlayer)
        {
            RunData.IncreaseRunStat(one, two);
        }
    }
}
