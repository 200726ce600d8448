/*
 * Compares a held power-up with the wanted one. The runner's own comes from the memory's input
 * field, while a leader's is read from the racer that Leader finds through the runner's session
 * player; without such a leader the answer is no.
 */
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Does the runner hold a power-up, or the leader of one of the teams?</summary>
public sealed class BehaviourCondition_HasWeapon : BehaviourCondition_Base
{
    /// <summary>The wanted power-up, or 0 for any.</summary>
    public Glimlet Weapon;
    public bool IsSelf = true;
    public bool IsAlly = true;
    public bool CheckForAnySecondary;

    public override bool TestCondition(AIMemory memory)
    {
        Glimlet held, second = 0;
        if (IsSelf)
        {
            held = (Glimlet)memory.GetInputField(AIMemoryTypes.ItemHeld, 0);
        }
        else if (Leader(memory) is { } leader)
        {
            held = leader.Params.GetPowerupType();
            second = CheckForAnySecondary && leader.Params.IsSecondaryEnabled ? leader.Params.SecondaryPowerup.GlimletId : 0;
        }
        else
        {
            return false;
        }
        // A named weapon is matched against the first slot alone. With 0, any held power-up will
        // do, but CheckForAnySecondary then demands that the second slot is filled too.
        return Weapon != 0 ? held == Weapon : held != 0 && (second != 0 || !CheckForAnySecondary);
    }

    private Character? Leader(AIMemory memory)
    {
        if (RaceScene.Session.GetPlayer(memory.GetInputField(AIMemoryTypes.CharacterID, -1)) is not { } player)
        {
            return null;
        }
        Team other = player.TeamID == Team.TeamA ? Team.TeamB : Team.TeamA;
        return RaceScene.Racers.GetDominantPlayerForTeam(IsAlly ? player.TeamID : other);
    }
}
