/*
 * Moves a thing straight ahead over the road surface, turning it back at the edges and letting it
 * drop when the road is too far off. OnUpdate steps along the stored rotation, finds the nearest
 * spline point, lets ReflectOnEdge turn the rotation and StayOnSurface set the height, then stores
 * the new location. The fall velocity is carried between updates in the SpeedModifier field of the
 * memory.
 */
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Moves something freely over the road. It bounces off the road's edges, and falls where there is no road.</summary>
public sealed class Behaviour_TrackEdgeReflect : Behaviour_Base
{
    /// <summary>
    /// Serves both as the greatest distance at which the thing sticks to the road and as the height
    /// cap on nearly level ground.
    /// </summary>
    private const float SurfaceTolerance = 0.5f;

    /// <summary>The most degrees by which a bounce turns further than along the road.</summary>
    public float MaxReflectAngle = 45;

    public override bool CanLeave(AIMemory memory) => false;

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        TrackObjectLocation location = memory.GetPersistentField<TrackObjectLocation>(AIMemoryTypes.Position)!;
        Quaternion rotation = location.Rotation;
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, rotation);
        RuntimeTrackPiece? piece = RaceScene.Track.GetTrackPieceFromID(location.TrackPieceID);
        SplinePosition before = piece!.Spline.GetPositionOnSplineWithDistance(location.SplineDistance);
        (Vector3 point, Quaternion road) = Pose(before);
        Vector3 oldUp = Vector3.Transform(Vector3.UnitY, road);
        // Measured against the road before the step, so that StayOnSurface can restore the same
        // height after it.
        float height = Math.Abs(Vector3.Dot(location.Position - point, oldUp));

        Vector3 position = location.Position + (forward * memory.GetInputField(AIMemoryTypes.Speed, 0f) * timeDelta);
        SplinePosition place = ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(position, ref piece, Vector3.Transform(Vector3.UnitY, rotation), Direction.Forward, true, before);
        (point, road) = Pose(place);
        Vector3 up = Vector3.Transform(Vector3.UnitY, road);
        float ribbonOffset = Vector3.Distance(point, position);
        // A bounce changes the rotation alone; the position first follows the new direction in the
        // next update.
        bool isReflected = ReflectOnEdge(ref rotation, position, piece!, place, road, forward);
        // Tilts the thing by as much as the road's up direction changed over the step.
        rotation = Maths.FromTo(oldUp, up) * rotation;
        position = StayOnSurface(memory, position, point, up, height, timeDelta);
        // An up vector with Y above 0.95 is within about 18 degrees of upright. On steeper or
        // overturned road a cap on world height would pull the thing off the surface.
        if (Vector3.Transform(Vector3.UnitY, rotation).Y > 0.95f)
        {
            position.Y = Math.Min(position.Y, point.Y + SurfaceTolerance);
        }
        location.Set(piece!.ChunkID, piece.Identifier, place.m_splineDistance, ribbonOffset, position, rotation, null);
        memory.SetOutputField(AIMemoryTypes.FeedbackMessage, isReflected);
        return BehaviourStates.Running;
    }

    /// <summary>Keeps the height over the road, or falls with the speed gained so far.</summary>
    private static Vector3 StayOnSurface(AIMemory memory, Vector3 position, Vector3 point, Vector3 up, float height, float timeDelta)
    {
        float above = Vector3.Dot(position - point, up);
        // Near the road the fall ends and the old height returns: with height 0.2 and above 0.35
        // the position moves by -0.15 along up.
        if (Math.Abs(above) <= SurfaceTolerance)
        {
            memory.SetPersistentField(AIMemoryTypes.SpeedModifier, Vector3.Zero);
            return position + (up * (height - above));
        }
        // DesiredSpeed acts as an acceleration here. At 10 with steps of 0.1 seconds the velocity
        // is 1, then 2, and the drops are 0.1, then 0.2.
        Vector3 velocity = memory.GetPersistentField(AIMemoryTypes.SpeedModifier, Vector3.Zero) + (up * memory.GetPersistentField(AIMemoryTypes.DesiredSpeed, 0f) * timeDelta);
        memory.SetPersistentField(AIMemoryTypes.SpeedModifier, velocity);
        return position - (velocity * timeDelta);
    }

    private bool ReflectOnEdge(ref Quaternion rotation, Vector3 position, RuntimeTrackPiece piece, in SplinePosition place, Quaternion road, Vector3 forward)
    {
        Direction? edge = ZKR_SplineUtilities.IsGrindingEdge(piece, position, rotation, place, Vector3.Transform(Vector3.UnitX, road),
            DefaultVehicleHalfLength, DefaultVehicleHalfWidth, GrindingEdgeDetectDistance);
        Vector3 up = Vector3.Transform(Vector3.UnitY, road);
        float angle = forward.SignedVectorAngle(Vector3.Transform(Vector3.UnitZ, road), up);
        // Bounces only when heading for the edge. Afterwards the angle has the opposite sign, so
        // the same edge does not turn the thing again while it moves away.
        if ((edge == Direction.Left && angle > 0) || (edge == Direction.Right && angle < 0))
        {
            // The first angle turns the thing parallel to the road, the clamped one beyond it.
            // With a limit of 45, an angle of 30 turns by 60, and one of 60 by 105.
            rotation = Maths.AngleAxis(angle + Math.Clamp(angle, -MaxReflectAngle, MaxReflectAngle), up) * rotation;
            return true;
        }
        return false;
    }

    private static (Vector3 Position, Quaternion Rotation) Pose(in SplinePosition place)
    {
        (Vector3 position, Quaternion rotation) = (default, Quaternion.Identity);
        place.GetTransform(ref position, ref rotation);
        return (position, rotation);
    }
}
