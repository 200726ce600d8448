using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Changes into a free lane when something stands in the racer's own.</summary>
public class Behaviour_AvoidObjects() : Behaviour_HitTrackObject(TrackObjectTypes.WeaponPlaceable)
{
    private const int MostLanes = 10;

    /// <summary>What is to be avoided.</summary>
    public List<TrackObjectTypes> ObjectTypes = [];
    public float DistanceAhead = 20;

    private readonly TrackObjectLocation m_clearPathStartLocation = new(0, 0, 0, 0, default, Quaternion.Identity);

    public override bool CanEnter(AIMemory memory) => ShouldSteerTowardsPath(memory, Rng.Shared.Range(0, 2) > 0);

    public override bool CanLeave(AIMemory memory) => IsPastExitTime(memory);

    /// <summary>Whether there is something to avoid and a way past it; the runner remembers the way.</summary>
    protected virtual bool ShouldSteerTowardsPath(AIMemory memory, bool checkLeftSideFirst)
    {
        if (RunnerLocation(memory) is not { } location)
        {
            return false;
        }
        var own = (AvoidObject_Memory)MemoryOf(memory);
        ZKR_SplineUtilities.GetPathPieces(own.ClearPath, PieceOf(location), location.SplineDistance, DistanceAhead);
        if (!World.PathContainsObject(own.ClearPath, ObjectTypes, location.SplineDistance, DistanceAhead) || !TryFindFreeLane(location, checkLeftSideFirst, own.ClearPath))
        {
            return false;
        }
        (own.CheckLeftSideFirst, own.PathStartSplineDistance) = (checkLeftSideFirst, location.SplineDistance);
        return true;
    }

    protected override Node_Memory CreateMemory() => new AvoidObject_Memory();

    protected override void OnEnter(AIMemory memory) => MemoryOf(memory).IsActive = true;

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        var own = (AvoidObject_Memory)MemoryOf(memory);
        if (!ShouldSteerTowardsPath(memory, own.CheckLeftSideFirst))
        {
            return BehaviourStates.Success;
        }
        World.GetLocationFromTrackPiece(own.ClearPath[0], own.PathStartSplineDistance, m_clearPathStartLocation);
        SteerTo(memory, m_clearPathStartLocation);
        Rubberband(memory);
        return BehaviourStates.Running;
    }

    protected static TrackObjectLocation? RunnerLocation(AIMemory memory) => World.GetLocationForCharacterIndex(memory.GetInputField(AIMemoryTypes.CharacterID, -1));

    /// <summary>Looks for the nearest free lane, now on one side, now on the other.</summary>
    protected bool TryFindFreeLane(TrackObjectLocation location, bool checkLeftSideFirst, List<RuntimeTrackPiece> path)
    {
        path.Clear();
        (Direction first, Direction second) = checkLeftSideFirst ? (Direction.Left, Direction.Right) : (Direction.Right, Direction.Left);
        RuntimeTrackPiece? onFirst = PieceOf(location), onSecond = onFirst;
        for (int i = 0; i < MostLanes && (onFirst is not null || onSecond is not null); i++)
        {
            if (IsNextLaneFree(ref onFirst, first) || IsNextLaneFree(ref onSecond, second))
            {
                return true;
            }
        }
        return false;

        bool IsNextLaneFree(ref RuntimeTrackPiece? piece, Direction side)
        {
            piece = piece?.GetLaneChangePiece(side, location.SplineDistance);
            if (piece is null)
            {
                return false;
            }
            ZKR_SplineUtilities.GetPathPieces(path, piece, location.SplineDistance, DistanceAhead);
            return !World.PathContainsObject(path, ObjectTypes, location.SplineDistance, DistanceAhead);
        }
    }

    private static RuntimeTrackPiece? PieceOf(TrackObjectLocation location) => RaceScene.Track.GetTrackPieceFromID(location.TrackPieceID);
}
