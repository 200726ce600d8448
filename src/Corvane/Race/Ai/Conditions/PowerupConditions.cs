using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Would the leader of the runner's team take a gift now?</summary>
public sealed class BehaviourCondition_CharacterGiftCooldownFinished : BehaviourCondition_Base
{
    public override bool TestCondition(AIMemory memory) =>
        Runner(memory) is { } runner && TeamLeader(memory) is { } leader && leader != runner && leader.Params.CanReceiveGiftPowerup();
}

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
        return Weapon != 0 ? held == Weapon : held != 0 && (second != 0 || !CheckForAnySecondary);
    }

    private Character? Leader(AIMemory memory)
    {
        if (SessionManager.CurrentSession?.GetPlayer(memory.GetInputField(AIMemoryTypes.CharacterID, -1)) is not { } player)
        {
            return null;
        }
        Team other = player.TeamID == Team.TeamA ? Team.TeamB : Team.TeamA;
        return RaceCharactersManager.Instance!.GetDominantPlayerForTeam(IsAlly ? player.TeamID : other);
    }
}

/// <summary>Is a power-up of this kind at work, the runner's own or another racer's?</summary>
public sealed class BehaviourCondition_IsActiveWeapon : BehaviourCondition_Base
{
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
        IReadOnlyList<Character> racers = RaceCharactersManager.Instance!.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            Character other = racers[i];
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
            if (weapon.Type == Weapon && (State == 0 || weapon.State == State))
            {
                return true;
            }
        }
        return false;
    }
}
