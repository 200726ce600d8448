/*
 * Answers yes when a racer passes the filter and lies within a tolerance of a reference place,
 * measured in distance left to the end. TestCondition works out that place, then puts either the
 * rubberband target or each nearby racer through IsValid. IsWithin is the part that subclasses can
 * narrow.
 */
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Is a racer near a place so many metres behind the runner, or ahead for a negative distance?</summary>
public class BehaviourCondition_CharacterIsClose : NearbyCharacterCondition
{
    /// <summary>Ask about the one to whom the driver keeps its distance.</summary>
    public bool UseRubberbandTarget;
    public bool IsInSameLane;
    public float OffsetDistance;

    private readonly List<int> m_path = new(32);

    public override bool TestCondition(AIMemory memory)
    {
        if (Runner(memory) is not { } runner)
        {
            return false;
        }
        // Distances count down to the end, so adding moves the place backwards: 500 metres to go
        // with an offset of 20 gives 520, and a tolerance of 10 accepts racers strictly between
        // 510 and 530.
        float reference = World.GetCharacterDistanceFromEnd(runner.CharacterSessionIndex) + (UseRubberbandTarget ? GetRubberbandOffset(memory) : OffsetDistance);
        if (UseRubberbandTarget)
        {
            // The target is looked up directly, without the chunk search, but must still pass the
            // filter, distance and lane checks.
            return IsValid(runner, GetRubberbandTarget(memory), reference);
        }
        foreach (int index in FindNearby(runner))
        {
            if (IsValid(runner, index, reference))
            {
                return true;
            }
        }
        return false;
    }

    protected virtual bool IsWithin(float distanceFromEnd, float reference) => Math.Abs(distanceFromEnd - reference) < DistanceTolerance;

    private bool IsValid(Character runner, int index, float reference)
    {
        if (RaceScene.Racers.GetCharacterFromSessionIndex(index) is not { } other
            || !Filter.Accepts(runner, other) || !IsWithin(World.GetCharacterDistanceFromEnd(index), reference))
        {
            return false;
        }
        if (!IsInSameLane)
        {
            return true;
        }
        // The path is laid around the other racer's piece and must contain the runner's.
        ZKR_SplineUtilities.GetPath(m_path, other.TrackMovementController.CurrentTrackPiece, ChunksToLookBehind, ChunksToLookAhead);
        return m_path.Contains(runner.TrackMovementController.CurrentTrackPiece!.Identifier);
    }
}
