using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Drives through the next thing of a kind: into its lane, then along the lane's middle.</summary>
public abstract class Behaviour_HitTrackObject : Behaviour_Driving
{
    private const float LaneCentreTolerance = 0.75f;

    /// <summary>How far ahead things are looked for, in chunks of the track.</summary>
    public int ChunksToLookAhead = 2;

    /// <summary>So many lanes beside the target the wheel is turned fully.</summary>
    public float MaxLanesFromTarget = 0.2f;

    /// <summary>Marks the target on screen.</summary>
    public bool ShowTarget;

    /// <summary>Only things on road with one of these marks count, if there are any.</summary>
    public List<TrackMarkupTypes> IncludeTags = [];
    public List<TrackMarkupTypes> ExcludeTags = [];

    private readonly TrackObjectTypes m_trackObjectType;
    private float m_targetMaxDistance;

    protected Behaviour_HitTrackObject(TrackObjectTypes trackObjectType)
    {
        m_trackObjectType = trackObjectType;
        MinTime = new FloatRange(1, 1);
    }

    private enum LaneLocation { Same, Left, Right }

    protected static RaceWorldInformation World => RaceScene.Road;

    public override bool CanEnter(AIMemory memory)
    {
        MainTrackMovementController movement = Movement(memory);
        var own = (TrackHitObject_Memory)MemoryOf(memory);
        own.TrackObjectLocation = World.GetNearbyTrackObject(m_trackObjectType, movement.CurrentTrackPiece!, movement.SplineDistance, ChunksToLookAhead, IncludeTags, ExcludeTags);
        return own.TrackObjectLocation is not null;
    }

    public override bool CanLeave(AIMemory memory) =>
        Target(memory) is not { } target || Vector3.Dot(target.Position - Position(memory), Vector3.Transform(Vector3.UnitZ, Rotation(memory))) < 0;

    protected override void OnLoad() => m_targetMaxDistance = MaxLanesFromTarget * LaneSeperation;

    protected override Node_Memory CreateMemory() => new TrackHitObject_Memory();

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        if (Target(memory) is not { } target)
        {
            return BehaviourStates.Success;
        }
        SteerTo(memory, target);
        Rubberband(memory);
        Show(memory, target.Position);
        return BehaviourStates.Running;
    }

    protected override void OnLeave(AIMemory memory)
    {
        base.OnLeave(memory);
        memory.ClearPersistentMemory(AIMemoryTypes.CurrentTarget);
    }

    protected void Show(AIMemory memory, Vector3 target)
    {
        if (ShowTarget)
        {
            memory.SetPersistentField(AIMemoryTypes.CurrentTarget, target);
        }
    }

    protected void SteerTo(AIMemory memory, TrackObjectLocation target) =>
        Steer(memory, SteerTowardsPiece(memory, target, Movement(memory).CurrentTrackPiece!, Position(memory), Rotation(memory), false));

    /// <summary>The wheel's next angle on the way to a place on the track.</summary>
    protected float SteerTowardsPiece(AIMemory memory, TrackObjectLocation target, RuntimeTrackPiece currentPiece, Vector3 position, Quaternion rotation, bool disableEdgeCorrection)
    {
        RuntimeTrackPiece targetPiece = RaceScene.Track.GetTrackPieceFromID(target.TrackPieceID)!;
        Vector3 toTarget = targetPiece.Spline.FindNearestPointOnSpline(position).m_position - position;
        LaneLocation lane = GetLaneRelativeLocation(currentPiece, target);
        bool turnsRight = lane == LaneLocation.Right;
        if (lane == LaneLocation.Same)
        {
            if (disableEdgeCorrection)
            {
                return 0;
            }
            (Vector3 lanePoint, Quaternion laneRotation) = GetClosestTransformFromAdjacentSplines(position, currentPiece);
            if (Vector3.Distance(lanePoint, position) < LaneCentreTolerance)
            {
                return GetSteeringValueTo(memory, AngleToRoad(rotation, laneRotation) * EdgeAngleToSteeringMultiplier);
            }
            turnsRight = Vector3.Dot(toTarget, Vector3.Transform(Vector3.UnitX, rotation)) > 0;
        }
        float amount = Maths.Clamp01(toTarget.LengthSquared() / m_targetMaxDistance);
        float angle = memory.GetInputField(AIMemoryTypes.MaxSteeringAmount, 0f) * amount * amount;
        float steering = GetSteeringValueTo(memory, turnsRight ? angle : -angle);
        if (!disableEdgeCorrection)
        {
            SteeringEdgeCorrection(memory, currentPiece, ref steering);
        }
        return steering;
    }

    /// <summary>The chosen thing, or null once it is gone or out of reach.</summary>
    private TrackObjectLocation? Target(AIMemory memory)
    {
        TrackObjectLocation? target = ((TrackHitObject_Memory)MemoryOf(memory)).TrackObjectLocation;
        return target is not null && World.ObjectIsStillValid(target, Movement(memory).CurrentTrackPiece!.ChunkID, ChunksToLookAhead) ? target : null;
    }

    /// <summary>On which side of the racer's own lane a place lies, where that lane passes it.</summary>
    private LaneLocation GetLaneRelativeLocation(RuntimeTrackPiece currentPiece, TrackObjectLocation target)
    {
        RuntimeTrackPiece? piece = currentPiece;
        for (int steps = 0; piece is not null && piece.ChunkID != target.TrackChunkID; piece = piece.NextPiece)
        {
            if (steps++ == ChunksToLookAhead)
            {
                return LaneLocation.Same;
            }
        }
        if (piece is null || piece.Identifier == target.TrackPieceID)
        {
            return LaneLocation.Same;
        }
        (Vector3 point, Quaternion road) = (default, Quaternion.Identity);
        piece.Spline.GetPositionOnSplineWithDistance(target.SplineDistance).GetTransform(ref point, ref road);
        return Vector3.Dot(target.Position - point, Vector3.Transform(Vector3.UnitX, road)) < 0 ? LaneLocation.Left : LaneLocation.Right;
    }

    private static (Vector3 Position, Quaternion Rotation) GetClosestTransformFromAdjacentSplines(Vector3 position, RuntimeTrackPiece currentPiece)
    {
        RuntimeTrackPiece? piece = currentPiece;
        (Vector3 point, Quaternion road) = (default, Quaternion.Identity);
        ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(position, ref piece, null, Direction.Forward, false).GetTransform(ref point, ref road);
        return (point, road);
    }
}
