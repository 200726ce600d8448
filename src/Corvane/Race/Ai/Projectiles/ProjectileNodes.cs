/*
 * Moves things other than by vehicle physics, in three ways: along a lane, freely with bounces at
 * the road's edges, or steered towards a racer. The moving nodes share one cycle: read the
 * TrackObjectLocation under Position, find its track piece, step by speed times elapsed time, and
 * write piece, spline distance and pose back with Set. That location carries the movement from one
 * update to the next, so it must exist before the first one, and the current track must be loaded.
 */
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Moves something along its lane.</summary>
public sealed class Behaviour_StayInLane : Behaviour_Base
{
    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        TrackObjectLocation location = memory.GetPersistentField<TrackObjectLocation>(AIMemoryTypes.Position)!;
        RuntimeTrackPiece piece = TracksLoader.Instance!.CurrentTrack!.GetTrackPieceFromID(location.TrackPieceID)!;
        // The distance is speed times time, 1.5 for a speed of 30 over 0.05 seconds; without a
        // Speed input the thing stays put. As piece goes in by reference, it may be another one
        // afterwards.
        SplinePosition place = ZKR_SplineUtilities.AdvanceDistanceAlongSpline(ref piece, location.SplineDistance, memory.GetInputField(AIMemoryTypes.Speed, 0f) * timeDelta);
        (Vector3 position, Quaternion rotation) = (location.Position, location.Rotation);
        place.GetTransform(ref position, ref rotation);
        // Spline poses lie on the centre of the ribbon, so the lane is regained by a shift along
        // the rotated X axis.
        position += Vector3.Transform(Vector3.UnitX, rotation) * location.RibbonOffset;
        location.Set(piece.ChunkID, piece.Identifier, place.m_splineDistance, location.RibbonOffset, position, rotation, null);
        return BehaviourStates.Running;
    }
}

/// <summary>Moves something freely over the road. It bounces off the road's edges, and falls where there is no road.</summary>
public sealed class Behaviour_TrackEdgeReflect : Behaviour_Base
{
    /// <summary>
    /// Within this distance of the road, on either side, the thing is held to the surface; beyond
    /// it, it falls.
    /// </summary>
    private const float SurfaceTolerance = 0.5f;

    /// <summary>The most degrees by which a bounce turns further than along the road.</summary>
    public float MaxReflectAngle = 45;

    /// <summary>
    /// Gives a parent no moment to leave, and the update below returns Running each time.
    /// </summary>
    public override bool CanLeave(AIMemory memory) => false;

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        TrackObjectLocation location = memory.GetPersistentField<TrackObjectLocation>(AIMemoryTypes.Position)!;
        Quaternion rotation = location.Rotation;
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, rotation);
        RuntimeTrackPiece? piece = TracksLoader.Instance!.CurrentTrack!.GetTrackPieceFromID(location.TrackPieceID);
        SplinePosition before = piece!.Spline.GetPositionOnSplineWithDistance(location.SplineDistance);
        (Vector3 point, Quaternion road) = Pose(before);
        Vector3 oldUp = Vector3.Transform(Vector3.UnitY, road);
        // The height before the step is the one to return to after it; the absolute value makes it
        // count upwards from the road.
        float height = Math.Abs(Vector3.Dot(location.Position - point, oldUp));

        Vector3 position = location.Position + (forward * memory.GetInputField(AIMemoryTypes.Speed, 0f) * timeDelta);
        // Passing the old spline position lets the search start from where the thing was. The
        // piece may change here, so what follows uses the new one.
        SplinePosition place = ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(position, ref piece, Vector3.Transform(Vector3.UnitY, rotation), Direction.Forward, true, before);
        (point, road) = Pose(place);
        Vector3 up = Vector3.Transform(Vector3.UnitY, road);
        float ribbonOffset = Vector3.Distance(point, position);
        // Uses the direction from before the step, and turns the rotation without moving the
        // position.
        bool isReflected = ReflectOnEdge(ref rotation, position, piece!, place, road, forward);
        // Comes after the bounce, so the turned rotation is tilted along with the change of the
        // road's slope.
        rotation = Maths.FromTo(oldUp, up) * rotation;
        position = StayOnSurface(memory, position, point, up, height, timeDelta);
        // Applies when the thing is within about 18 degrees of upright. There its world height is
        // held to at most 0.5 above the spline point, which also cuts short a drop from higher up.
        if (Vector3.Transform(Vector3.UnitY, rotation).Y > 0.95f)
        {
            position.Y = Math.Min(position.Y, point.Y + SurfaceTolerance);
        }
        location.Set(piece!.ChunkID, piece.Identifier, place.m_splineDistance, ribbonOffset, position, rotation, null);
        // Written in each update, so a true from an earlier bounce does not linger.
        memory.SetOutputField(AIMemoryTypes.FeedbackMessage, isReflected);
        return BehaviourStates.Running;
    }

    /// <summary>Keeps the height over the road, or falls with the speed gained so far.</summary>
    private static Vector3 StayOnSurface(AIMemory memory, Vector3 position, Vector3 point, Vector3 up, float height, float timeDelta)
    {
        // Signed distance along the road's up direction, negative below the surface.
        float above = Vector3.Dot(position - point, up);
        if (Math.Abs(above) <= SurfaceTolerance)
        {
            // Clears the fall velocity, so the next fall starts from rest.
            memory.SetPersistentField(AIMemoryTypes.SpeedModifier, Vector3.Zero);
            return position + (up * (height - above));
        }
        // The velocity grows along the road's up direction and is subtracted below, so the thing
        // drops towards the road even where that is tilted. With DesiredSpeed 20 and steps of 0.1
        // seconds it gains 2 per step.
        Vector3 velocity = memory.GetPersistentField(AIMemoryTypes.SpeedModifier, Vector3.Zero) + (up * memory.GetPersistentField(AIMemoryTypes.DesiredSpeed, 0f) * timeDelta);
        memory.SetPersistentField(AIMemoryTypes.SpeedModifier, velocity);
        return position - (velocity * timeDelta);
    }

    private bool ReflectOnEdge(ref Quaternion rotation, Vector3 position, RuntimeTrackPiece piece, in SplinePosition place, Quaternion road, Vector3 forward)
    {
        Direction? edge = ZKR_SplineUtilities.IsGrindingEdge(piece, position, rotation, place, Vector3.Transform(Vector3.UnitX, road),
            DefaultVehicleHalfLength, DefaultVehicleHalfWidth, GrindingEdgeDetectDistance);
        Vector3 up = Vector3.Transform(Vector3.UnitY, road);
        // Signed turn about up that would bring the heading in line with the road; 0 means already
        // parallel, which does not bounce.
        float angle = forward.SignedVectorAngle(Vector3.Transform(Vector3.UnitZ, road), up);
        // The sign must fit the side: a thing at the left edge that already heads back to the
        // middle has a negative angle and is left alone.
        if ((edge == Direction.Left && angle > 0) || (edge == Direction.Right && angle < 0))
        {
            // Mirrors the heading up to the limit. At 45, an angle of 20 turns by 40 and leaves at
            // 20 on the other side, while 70 turns by 115 and leaves at 45.
            rotation = Maths.AngleAxis(angle + Math.Clamp(angle, -MaxReflectAngle, MaxReflectAngle), up) * rotation;
            return true;
        }
        return false;
    }

    /// <summary>
    /// GetTransform fills its arguments by reference, so they need starting values.
    /// </summary>
    private static (Vector3 Position, Quaternion Rotation) Pose(in SplinePosition place)
    {
        (Vector3 position, Quaternion rotation) = (default, Quaternion.Identity);
        place.GetTransform(ref position, ref rotation);
        return (position, rotation);
    }
}

/// <summary>Moves something towards one racer.</summary>
public sealed class Behaviour_AlignWithSpecificCharacter() : Behaviour_HitTrackObject(TrackObjectTypes.None)
{
    public float MaxSteeringAmount = 10;

    /// <summary>Above 0 the way back is searched as well.</summary>
    public int ChunksToCheckBehind = 6;

    /// <summary>
    /// Refuses a target behind the thing, judged by the sign of the dot product between its forward
    /// direction and the way to the target.
    /// </summary>
    public override bool CanEnter(AIMemory memory) =>
        Runner(memory) is { } target && memory.GetPersistentField<TrackObjectLocation>(AIMemoryTypes.Position) is { } location
        && Vector3.Dot(Vector3.Transform(Vector3.UnitZ, location.Rotation), target.CurrentPosition - location.Position) >= 0;

    public override bool CanLeave(AIMemory memory) => false;

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        // A missing CharacterID reads as -1. Without a location for the racer the node fails
        // before anything is moved or stored.
        if (World.GetLocationForCharacterIndex(memory.GetInputField(AIMemoryTypes.CharacterID, -1)) is not { } target)
        {
            return BehaviourStates.Failure;
        }
        TrackObjectLocation location = memory.GetPersistentField<TrackObjectLocation>(AIMemoryTypes.Position)!;
        RuntimeTrackPiece? piece = TracksLoader.Instance!.CurrentTrack!.GetTrackPieceFromID(location.TrackPieceID);
        SplinePosition before = piece!.Spline.GetPositionOnSplineWithDistance(location.SplineDistance);
        (Vector3 point, Quaternion road) = (default, Quaternion.Identity);
        before.GetTransform(ref point, ref road);
        // Goes into the memory ahead of the steering call, which receives the memory but not this
        // limit.
        memory.SetInputField(AIMemoryTypes.MaxSteeringAmount, MaxSteeringAmount);
        float angle = SteerTowardsPiece(memory, target, piece, location.Position, location.Rotation, true);
        Vector3 up = Vector3.Transform(Vector3.UnitY, road);
        // Built on the road's rotation, so the angle is a heading relative to the road and not a
        // further turn added to the last one.
        Quaternion rotation = Maths.AngleAxis(angle, up) * road;
        Vector3 position = location.Position + (Vector3.Transform(Vector3.UnitZ, rotation) * memory.GetInputField(AIMemoryTypes.Speed, 1f) * timeDelta);
        // ChunksToCheckBehind acts as a switch here: 1 and 6 have the same effect, and 0 turns the
        // search backwards off.
        SplinePosition place = ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(position, ref piece, up, Direction.Forward, ChunksToCheckBehind > 0, before);
        // Takes just the part along up, so the thing is set on the road's height without being
        // drawn to its centre line.
        position += Maths.Project(place.m_position - position, up);
        location.Set(piece!.ChunkID, piece.Identifier, place.m_splineDistance, 0, position, rotation, null);
        memory.SetPersistentField(AIMemoryTypes.Steering, angle);
        return BehaviourStates.Running;
    }
}

/// <summary>Does nothing; tree files name it.</summary>
public sealed class Behaviour_Rings : Behaviour_Base;
