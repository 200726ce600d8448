/*
 * Predicts whether the runner will come near another racer if both keep their heading and speed.
 * TestCondition filters the nearby racers, and WillOverlap compares the places that PlaceIn
 * projects at several moments. The first match ends the search and leaves a hint in the node's
 * memory about which side to check first.
 */
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Will the runner and another racer meet if both go straight on?</summary>
public sealed class BehaviourCondition_CharacterWillCollide : NearbyCharacterCondition
{
    private const float Step = 0.1f;

    public CharacterProfile IgnoreProfile;

    /// <summary>Ask only about racers ahead.</summary>
    public bool IsAhead;

    /// <summary>Ask only about racers behind.</summary>
    public bool IsBehind;
    public float SecondsAhead = 1;

    public override bool TestCondition(AIMemory memory)
    {
        if (Runner(memory) is not { } runner)
        {
            return false;
        }
        float distance = World.GetCharacterDistanceFromEnd(runner.CharacterSessionIndex);
        foreach (int index in FindNearby(runner))
        {
            Character other = RaceScene.Racers.GetCharacterFromSessionIndex(index)!;
            bool leads = distance < World.GetCharacterDistanceFromEnd(index);
            // When the runner leads, the other racer is behind, so IsAhead rejects it; otherwise
            // IsBehind does. With both flags set nobody passes.
            if (Filter.Accepts(runner, other) && (IgnoreProfile == 0 || other.Params.Profile != IgnoreProfile) && !(leads ? IsAhead : IsBehind) && WillOverlap(runner, other))
            {
                // The conjugate rotation turns the offset into the runner's own axes, so the sign
                // of X tells on which side of the other racer the runner is, whatever the heading.
                Vector3 side = Vector3.Transform(runner.CurrentPosition - other.CurrentPosition, Quaternion.Conjugate(runner.CurrentRotation));
                ((AvoidObject_Memory)MemoryOf(memory)).CheckLeftSideFirst = side.X > 0;
                return true;
            }
        }
        return false;
    }

    /// <summary>
    /// TestCondition casts the node's memory to this type, so the two must change together.
    /// </summary>
    protected override Node_Memory CreateMemory() => new AvoidObject_Memory();

    /// <summary>The tolerance is compared with the square of the distance: 10 means a little more than 3 metres.</summary>
    private bool WillOverlap(Character runner, Character other)
    {
        // Runs from the farthest moment towards now: 1, 0.9, 0.8 and so on. The exit check comes
        // after the test, so even zero seconds ahead tests one moment.
        for (float time = SecondsAhead; ; time -= Step)
        {
            if (Vector3.DistanceSquared(PlaceIn(runner, time), PlaceIn(other, time)) < DistanceTolerance)
            {
                return true;
            }
            if (time <= Step)
            {
                return false;
            }
        }
    }

    /// <summary>
    /// A negative speed counts as standing still.
    /// </summary>
    private static Vector3 PlaceIn(Character character, float time) =>
        character.CurrentPosition + (Vector3.Transform(Vector3.UnitZ, character.CurrentRotation) * Math.Max(character.CurrentSpeed * time, 0));
}
