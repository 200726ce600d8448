/*
 * Steers a moving thing along the track towards the racer named by the CharacterID input. An
 * update reads the stored location, gets a steering angle from SteerTowardsPiece, turns the road's
 * direction by it, steps forward, and fits the new point to the nearest spline. The resulting
 * location and angle are the starting point of the next update.
 */
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Moves something towards one racer.</summary>
public sealed class Behaviour_AlignWithSpecificCharacter() : Behaviour_HitTrackObject(TrackObjectTypes.None)
{
    public float MaxSteeringAmount = 10;

    /// <summary>Above 0 the way back is searched as well.</summary>
    public int ChunksToCheckBehind = 6;

    /// <summary>
    /// Needs a target, a stored location and a target that is not behind: the dot product with the
    /// forward direction is below 0 for one behind, and exactly 0 for one level with it.
    /// </summary>
    public override bool CanEnter(AIMemory memory) =>
        Runner(memory) is { } target && memory.GetPersistentField<TrackObjectLocation>(AIMemoryTypes.Position) is { } location
        && Vector3.Dot(Vector3.Transform(Vector3.UnitZ, location.Rotation), target.CurrentPosition - location.Position) >= 0;

    /// <summary>
    /// A parent that asks keeps updating this node until the update returns something other than
    /// Running, as it does when the target has no location.
    /// </summary>
    public override bool CanLeave(AIMemory memory) => false;

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        if (World.GetLocationForCharacterIndex(memory.GetInputField(AIMemoryTypes.CharacterID, -1)) is not { } target)
        {
            return BehaviourStates.Failure;
        }
        TrackObjectLocation location = memory.GetPersistentField<TrackObjectLocation>(AIMemoryTypes.Position)!;
        RuntimeTrackPiece? piece = RaceScene.Track.GetTrackPieceFromID(location.TrackPieceID);
        SplinePosition before = piece!.Spline.GetPositionOnSplineWithDistance(location.SplineDistance);
        (Vector3 point, Quaternion road) = (default, Quaternion.Identity);
        before.GetTransform(ref point, ref road);
        // Written before SteerTowardsPiece is called, because the limit is not among its
        // arguments.
        memory.SetInputField(AIMemoryTypes.MaxSteeringAmount, MaxSteeringAmount);
        float angle = SteerTowardsPiece(memory, target, piece, location.Position, location.Rotation, true);
        Vector3 up = Vector3.Transform(Vector3.UnitY, road);
        // The turn starts from the road's direction, not from the last rotation, so angles do not
        // add up: 10 in two updates gives 10, not 20.
        Quaternion rotation = Maths.AngleAxis(angle, up) * road;
        Vector3 position = location.Position + (Vector3.Transform(Vector3.UnitZ, rotation) * memory.GetInputField(AIMemoryTypes.Speed, 1f) * timeDelta);
        // The search may replace piece with a neighbour, so the identifiers stored below must be
        // read after it.
        SplinePosition place = ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(position, ref piece, up, Direction.Forward, ChunksToCheckBehind > 0, before);
        // Corrects the height alone. If the spline point lies 2 to the side and 0.3 below, the
        // position moves down by 0.3 and keeps its side offset.
        position += Maths.Project(place.m_position - position, up);
        location.Set(piece!.ChunkID, piece.Identifier, place.m_splineDistance, 0, position, rotation, null);
        memory.SetPersistentField(AIMemoryTypes.Steering, angle);
        return BehaviourStates.Running;
    }
}
