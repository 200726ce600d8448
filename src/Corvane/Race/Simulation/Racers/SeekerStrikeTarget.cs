using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>While the player holds a homing projectile, chooses the racer that it would fly to: the nearest rival ahead, held for a moment.</summary>
public sealed class SeekerStrikeTarget : Component
{
    private readonly float m_lockTimeTargetAcquired = 1.2f;
    private readonly float m_lockTimeTargetSwitch = 0.8f;
    private readonly float m_lockTimeTargetLost = 1.2f;
    private Character m_character = null!;
    private ViewTarget? m_targetIndicator;
    private bool m_isAiming;
    private double m_lockedUntil;

    /// <summary>The last target is kept for a while after the projectile has gone.</summary>
    private double? m_forgetsAt;

    public Character? CurrentTargetCharacter { get; private set; }

    public void Setup(Character character)
    {
        m_character = character;
        m_targetIndicator = CharacterDefaultParameters.Instance!.InstantiateTargetAttack();
        character.OnPowerupChanged += OnPowerupChanged;
        QXEventDispatch.RegisterInterest("OnRacerFinishedRace", this);
    }

    protected override void Update()
    {
        if (m_isAiming && m_character.Params.GetPowerupType() == Glimlet.ProjectileHoming)
        {
            Aim();
        }
        else if (m_isAiming)
        {
            Mark(null);
            (m_isAiming, m_forgetsAt) = (false, Time.Now + m_lockTimeTargetLost);
        }
        else if (Time.Now >= m_forgetsAt)
        {
            (CurrentTargetCharacter, m_forgetsAt) = (null, null);
        }
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void OnPowerupChanged(Glimlet powerup)
    {
        if (powerup == Glimlet.ProjectileHoming && m_character.Params.GetPowerupType() == powerup)
        {
            (m_isAiming, m_lockedUntil, m_forgetsAt) = (true, 0, null);
        }
    }

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (sessionIndex == m_character.CharacterSessionIndex)
        {
            (m_isAiming, m_forgetsAt) = (false, null);
            Mark(null);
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
