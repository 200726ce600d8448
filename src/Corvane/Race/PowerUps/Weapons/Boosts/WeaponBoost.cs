/*
 * Runs a power-up that rides on its owner through dropping, tracking and dispersal. OnDrop reads
 * the modifiers and picks the effects that the later states use, so its values must be in place
 * before them. While tracking, the weapon leaves the speed to the owner's PowerupBoostComponent
 * and passes rivals with their squared distance to Reach. Dispersal reports them to Reach as out
 * of range and hands those still near to OnHitOpponents. Subclasses vary the boost by overriding
 * these hooks around the base state methods.
 */
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>A power-up that stays with its owner: it makes it faster, and may harm rivals who come near. A hit on the owner ends it.</summary>
public class WeaponBoost : Weapon
{
    private readonly bool m_hideOwnerOnActivation;
    private readonly bool m_useFiringParams = true;
    private readonly FiringParameters m_firingParams = new();
    private readonly FiringParametersPerRole[] m_firingParamsPerRole = [];
    private readonly List<int> m_hitCharacters = [];
    private float m_splineInfluence;
    private Action<Character, float>? m_hitInRange;
    private Action<Character, float>? m_endInRange;
    private FiringParameters m_activeFiringParams = new();

    public override TrackObjectTypes TrackObjectType => TrackObjectTypes.None;

    public override string? LayerName => null;

    public override int DurationMS => (int)(Owner.Params.PowerupBoostDurationInMS * DurationModifier);

    /// <summary>The square of the distance within which rivals are hit; 0 for none.</summary>
    public float HitRangeSqr { get; private set; }

    /// <summary>
    /// The offset is added after DurationModifier has been applied, so it is not scaled: a boost of
    /// 4000 ms with an offset of 500 ms gives 4.5 s.
    /// </summary>
    public float InvincibilityDurationInSecs => TimeUtils.DeltaMillisecondsToSeconds(DurationMS) + TimeUtils.DeltaMillisecondsToSeconds(Owner.Params.PowerupInvincibilityDurationOffsetInMS);

    /// <summary>The boost carries its owner unseen.</summary>
    protected bool HideOwnerOnActivation { get; set; }

    public override float GetVelocity() => Owner.CurrentSpeed;

    /// <summary>Calls for every rival in the race with the square of its distance.</summary>
    protected void CheckOpponentCollision(Action<Character, float> action)
    {
        // A plain speed boost leaves rivals alone whatever its range, so neither Reach nor the
        // list of near rivals sees anyone.
        if (Type == Glimlet.BoostSpeed)
        {
            return;
        }
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            if (racers[i] is { IsActiveAndRacing: true } racer && racer.IsOpponentTo(Owner))
            {
                action(racer, Vector3.DistanceSquared(racer.Transform.Position, Owner.Transform.Position));
            }
        }
    }

    /// <summary>Does to a rival what the boost does to those near it. Comes for each of them in every frame, and at the end as if none were near.</summary>
    protected virtual void Reach(Character rival, bool isInRange)
    {
        if (isInRange)
        {
            TryHitCharacter(rival);
        }
    }

    /// <summary>The boost ends beside these rivals.</summary>
    protected virtual void OnHitOpponents(List<int> characterIds)
    {
    }

    /// <summary>A racer was hit, by a weapon or by something on the road.</summary>
    protected virtual void Event_CharacterHit(int playerIndex, Glimlet glimletType, ObstacleCollision.Density density)
    {
        // The event comes for any racer, and interest lasts from Awake to OnDestroy, so a disabled
        // or ownerless weapon must be ruled out. A report with neither a weapon type nor a density
        // does not count as a hit. The weapon itself is dispersed later, when Update_Tracking
        // finds the speed modifier gone.
        if (IsActiveAndEnabled && Owner != null && playerIndex == Owner.CharacterSessionIndex && (glimletType != 0 || density != ObstacleCollision.Density.None))
        {
            Owner.PowerupBoostComponent.OnFinish();
        }
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest(EventNames.CharacterHit, this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterInterest(EventNames.CharacterHit, this);
        base.OnDestroy();
    }

    protected override void OnDrop()
    {
        // The range is squared once here to spare a square root per rival and frame: a range of 5
        // is kept as 25.
        CharacterParameters.PowerupModifier modifier = Owner.Params.GetPowerupModifiers(Type);
        (m_splineInfluence, HitRangeSqr) = (modifier.m_splineInfluence, modifier.m_range * modifier.m_range);
        // Set again at each drop, because a subclass may have changed the property during the last
        // use.
        HideOwnerOnActivation = m_hideOwnerOnActivation;
        m_activeFiringParams = m_firingParams;
        foreach (FiringParametersPerRole role in m_firingParamsPerRole)
        {
            // The last entry for the owner's role wins; without a match the general parameters
            // stay.
            m_activeFiringParams = role.m_characterRole == Owner.SessionPlayer?.Role ? role : m_activeFiringParams;
        }
    }

    protected override void Enter_Dropping()
    {
        base.Enter_Dropping();
        ShowEffect(m_activeFiringParams.m_chargeEffectId, true);
    }

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        ShowEffect(m_activeFiringParams.m_chargeEffectId, false);
        ShowEffect(m_activeFiringParams.m_triggerEffectId, true);
        ShowEffect(m_activeFiringParams.m_loopEffectId, true);
        Owner.TriggerPowerupEffect(Type, true);
        Owner.Params.ResetSpeedOverride();
        // HideOwnerOnActivation is read here, so a subclass that decides it must do so before it
        // calls this method.
        Owner.PowerupBoostComponent.StartBoost(Type, VelocityModifier, m_splineInfluence, DisperseTimeMs, DurationMS, HideOwnerOnActivation);
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        AlignToOwner(0);
        if (HitRangeSqr > 0)
        {
            // The delegate is made once and kept, which avoids an allocation per frame. It reads
            // HitRangeSqr when it runs, so a later drop with another range still works. A rival
            // exactly at the range is outside.
            CheckOpponentCollision(m_hitInRange ??= (racer, distanceSqr) => Reach(racer, distanceSqr < HitRangeSqr));
        }
        // Catches a boost that was ended elsewhere, such as by a hit on the owner, before its time
        // was up. A weapon without a velocity modifier has no speed to lose and runs on.
        if (VelocityModifier > 0 && !Owner.PowerupBoostComponent.SpeedModifierActive)
        {
            ForceDisperse();
        }
    }

    protected override void Enter_Disperse()
    {
        base.Enter_Disperse();
        (FiringParameters effects, Character owner) = (m_activeFiringParams, Owner);
        if (effects.m_trackingEffectEndDelaySeconds > 0)
        {
            // Owner and effects travel with the delayed call, so it stops what this use started
            // even if the weapon's own fields have changed by then.
            owner.After(effects.m_trackingEffectEndDelaySeconds, (this, owner, effects), static ended => ended.Item1.EndEffects(ended.owner, ended.effects));
        }
        else
        {
            EndEffects(owner, effects);
        }
        ShowEffect(effects.m_expireEffectId, true);
        Owner.TriggerPowerupEffect(Type, false);
        if (HitRangeSqr <= 0)
        {
            return;
        }
        m_hitCharacters.Clear();
        CheckOpponentCollision(m_endInRange ??= (racer, distanceSqr) =>
        {
            // Reach hears false even for a rival that is near, so that a lasting effect can be
            // taken off; nearness is then judged separately for the list.
            Reach(racer, isInRange: false);
            if (distanceSqr < HitRangeSqr)
            {
                m_hitCharacters.Add(racer.CharacterSessionIndex);
            }
        });
        // Called with an empty list too when nobody was near. The list is reused at the next
        // dispersal, so an override that wants to keep it must copy it.
        OnHitOpponents(m_hitCharacters);
    }

    private void ShowEffect(CharacterEffectType effect, bool play)
    {
        if (m_useFiringParams)
        {
            Owner.ActivateEffect(effect, play);
        }
    }

    private void EndEffects(Character owner, FiringParameters effects)
    {
        // The owner may be gone by the time a delayed call arrives.
        if (m_useFiringParams && IsAlive(owner))
        {
            owner.ActivateEffect(effects.m_triggerEffectId, false);
            owner.ActivateEffect(effects.m_loopEffectId, false);
        }
    }
}
