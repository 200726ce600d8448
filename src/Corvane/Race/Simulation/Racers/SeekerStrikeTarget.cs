using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Presentation;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>While the player holds a weapon that is aimed ahead, marks the rival whom it would go for. A homing projectile flies to the one who is marked.</summary>
public sealed class SeekerStrikeTarget : Component
{
    private readonly float m_lockTimeTargetAcquired = 1.2f;
    private readonly float m_lockTimeTargetSwitch = 0.8f;
    private readonly float m_lockTimeTargetLost = 1.2f;
    private Character m_character = null!;
    private ViewTarget? m_targetIndicator;
    private bool m_hasFinished;
    private double m_lockedUntil;

    /// <summary>What the player aims with, or has just fired; 0 for nothing.</summary>
    private Glimlet m_weapon;
    private Character? m_target;

    /// <summary>The last target is kept for a while after the weapon has gone.</summary>
    private double? m_forgetsAt;

    /// <summary>Whom a homing projectile is to follow, or null.</summary>
    public Character? CurrentTargetCharacter => m_weapon == Glimlet.ProjectileHoming ? m_target : null;

    public void Setup(Character character)
    {
        m_character = character;
        m_targetIndicator = CharacterDefaultParameters.Instance!.InstantiateTargetAttack();
        QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);
    }

    protected override void Update()
    {
        Glimlet held = m_character.Params.GetPowerupType();
        if (!m_hasFinished && WeaponReach.IsAimed(held))
        {
            if (held != m_weapon || m_forgetsAt is not null)
            {
                Mark(null);
                (m_weapon, m_target, m_lockedUntil, m_forgetsAt) = (held, null, 0, null);
            }
            Aim();
        }
        else if (m_weapon != 0 && m_forgetsAt is null)
        {
            Mark(null);
            m_forgetsAt = Time.Now + m_lockTimeTargetLost;
        }
        else if (Time.Now >= m_forgetsAt)
        {
            (m_weapon, m_target, m_forgetsAt) = (0, null, null);
        }
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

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
        Character? previous = m_target, candidate = WeaponReach.FindTarget(m_character, m_weapon);
        if (candidate != previous && (candidate == null || Time.Now >= m_lockedUntil))
        {
            m_target = candidate;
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
