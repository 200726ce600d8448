using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>While the player holds a homing projectile, marks the rival to whom it would fly.</summary>
public sealed class SeekerStrikeTarget : Component
{
    private readonly float m_lockTimeTargetAcquired = 1.2f;
    private readonly float m_lockTimeTargetSwitch = 0.8f;
    private readonly float m_lockTimeTargetLost = 1.2f;
    private Character m_character = null!;
    private ViewTarget? m_targetIndicator;
    private bool m_isAiming;
    private bool m_hasFinished;
    private double m_lockedUntil;

    /// <summary>The last target is kept for a while after the projectile has gone; null while the player holds one.</summary>
    private double? m_forgetsAt = 0;

    /// <summary>Whom a homing projectile is to follow, or null.</summary>
    public Character? CurrentTargetCharacter { get; private set; }

    private bool HoldsHomingProjectile => m_character.Params.GetPowerupType() == Glimlet.ProjectileHoming;

    public void Setup(Character character)
    {
        m_character = character;
        m_targetIndicator = CharacterDefaultParameters.Instance!.InstantiateTargetAttack();
        QXEventDispatch.RegisterInterest(EventNames.OnPowerUpButtonAssigned, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);
    }

    protected override void Update()
    {
        m_isAiming &= !m_hasFinished && HoldsHomingProjectile;
        if (m_isAiming)
        {
            if (m_forgetsAt is not null)
            {
                (CurrentTargetCharacter, m_lockedUntil, m_forgetsAt) = (null, 0, null);
            }
            Aim();
        }
        else if (m_forgetsAt is null)
        {
            Mark(null);
            m_forgetsAt = Time.Now + m_lockTimeTargetLost;
        }
        else if (Time.Now >= m_forgetsAt)
        {
            CurrentTargetCharacter = null;
        }
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    /// <summary>The player sees now what the kart holds. A mark before that would tell what is in the box.</summary>
    private void Event_OnPowerUpButtonAssigned() => m_isAiming = HoldsHomingProjectile;

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (sessionIndex == m_character.CharacterSessionIndex)
        {
            m_hasFinished = true;
        }
    }

    private void Mark(Character? target) => m_targetIndicator.OrNull()?.SetTargetTransform(target.OrNull()?.Transform);

    private void Aim()
    {
        Character? previous = CurrentTargetCharacter, candidate = GetTargetCharacter(m_character);
        if (candidate != previous && (candidate == null || Time.Now >= m_lockedUntil))
        {
            CurrentTargetCharacter = candidate;
            Mark(candidate);
            m_lockedUntil = candidate == null ? 0 : Time.Now + (previous == null ? m_lockTimeTargetAcquired : m_lockTimeTargetSwitch);
        }
    }

    /// <summary>The nearest rival ahead who is far enough away, or null.</summary>
    public static Character? GetTargetCharacter(Character character)
    {
        RaceWorldInformation world = RaceScene.Road;
        float own = world.GetCharacterDistanceFromEnd(character.CharacterSessionIndex);
        (Character? nearest, float best) = (null, float.MaxValue);
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            Character other = racers[i];
            float ahead = own - world.GetCharacterDistanceFromEnd(other.CharacterSessionIndex);
            if (other.IsOpponentTo(character) && ahead > character.Params.PowerupProjectileHomingTargetMinDistance && ahead < best)
            {
                (nearest, best) = (other, ahead);
            }
        }
        return nearest;
    }
}
