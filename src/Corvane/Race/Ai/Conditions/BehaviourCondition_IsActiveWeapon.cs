/*
 * Looks through the active weapons of the runner, or of the racers that IsAlly admits, and answers
 * yes at the first one whose type and state match.
 */
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Is a power-up of this kind at work, the runner's own or another racer's?</summary>
public sealed class BehaviourCondition_IsActiveWeapon : BehaviourCondition_Base
{
    /// <summary>
    /// Matched exactly: unlike State, 0 is not a wildcard here.
    /// </summary>
    public Glimlet Weapon;
    public bool IsSelf = true;
    public bool IsAlly = true;

    /// <summary>The wanted state; the first one stands for any.</summary>
    public PowerUps.Weapon.ProjectileState State;

    public override bool TestCondition(AIMemory memory)
    {
        if (Runner(memory) is not { } runner)
        {
            return false;
        }
        if (IsSelf)
        {
            return HasActive(runner);
        }
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            Character other = racers[i];
            // With IsAlly set every racer is looked at, opponents and the runner included. Without
            // it only opponents remain, as the runner is its own ally.
            if ((IsAlly || !CharacterFilter.AreAllies(runner, other)) && HasActive(other))
            {
                return true;
            }
        }
        return false;
    }

    private bool HasActive(Character character)
    {
        foreach (PowerUps.Weapon weapon in character.Params.ActiveWeapons)
        {
            // Type and state must match on the same weapon.
            if (weapon.Type == Weapon && (State == 0 || weapon.State == State))
            {
                return true;
            }
        }
        return false;
    }
}
