using System.Collections;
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
    private Routine? m_targetingRoutine;

    public Character? CurrentTargetCharacter { get; private set; }

    public void Setup(Character character)
    {
        m_character = character;
        m_targetIndicator = CharacterDefaultParameters.Instance!.InstantiateTargetAttack();
        character.OnPowerupChanged += OnPowerupChanged;
        QXEventDispatch.RegisterInterest("OnRacerFinishedRace", this);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void OnPowerupChanged(Glimlet powerup)
    {
        if (powerup == Glimlet.ProjectileHoming && m_character.Params.GetPowerupType() == powerup)
        {
            StopRoutine(m_targetingRoutine);
            m_targetingRoutine = StartRoutine(Aim());
        }
    }

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (sessionIndex == m_character.CharacterSessionIndex)
        {
            StopRoutine(m_targetingRoutine);
            Mark(null);
        }
    }

    private void Mark(Character? target) => m_targetIndicator.OrNull()?.SetTargetTransform(target.OrNull()?.Transform);

    private IEnumerator Aim()
    {
        double locked = 0;
        while (SessionManager.CurrentSession is not null && m_character.Params.GetPowerupType() == Glimlet.ProjectileHoming)
        {
            Character? previous = CurrentTargetCharacter, candidate = GetTargetCharacter(m_character);
            if (candidate == null || Time.Now >= locked)
            {
                if (candidate != previous)
                {
                    CurrentTargetCharacter = candidate;
                    Mark(candidate);
                    locked = candidate == null ? 0 : Time.Now + (previous == null ? m_lockTimeTargetAcquired : m_lockTimeTargetSwitch);
                }
            }
            yield return null;
        }
        Mark(null);
        yield return new WaitForSeconds(m_lockTimeTargetLost);
        CurrentTargetCharacter = null;
    }

    /// <summary>The nearest rival ahead who is far enough away, or null.</summary>
    public static Character? GetTargetCharacter(Character character)
    {
        RaceWorldInformation world = RaceWorldInformation.Instance!;
        float own = world.GetCharacterDistanceFromEnd(character.CharacterSessionIndex);
        (Character? nearest, float best) = (null, float.MaxValue);
        IReadOnlyList<Character> racers = RaceCharactersManager.Instance!.Characters;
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
