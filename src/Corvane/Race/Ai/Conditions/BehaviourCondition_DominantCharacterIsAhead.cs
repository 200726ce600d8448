/*
 * Searches all racers for a leader, other than the runner, who has less distance left to the end.
 * IsAlly chooses between the runner's own team and opponents.
 */
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Is a team's leader ahead of the runner?</summary>
public sealed class BehaviourCondition_DominantCharacterIsAhead : BehaviourCondition_Base
{
    public bool IsAlly;
    public bool ParticipantsOnly;

    public override bool TestCondition(AIMemory memory)
    {
        if (Runner(memory) is not { } runner)
        {
            return false;
        }
        RaceWorldInformation world = RaceScene.Road;
        float distance = world.GetCharacterDistanceFromEnd(runner.CharacterSessionIndex);
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            Character other = racers[i];
            // Smaller means ahead: a leader with 300 metres to go is ahead of a runner with 320.
            // The session player is read only when ParticipantsOnly is set.
            if (other != runner && other.IsDominant && (!ParticipantsOnly || other.SessionPlayer!.IsParticipant)
                && CharacterFilter.AreAllies(runner, other) == IsAlly && world.GetCharacterDistanceFromEnd(other.CharacterSessionIndex) < distance)
            {
                return true;
            }
        }
        return false;
    }
}
