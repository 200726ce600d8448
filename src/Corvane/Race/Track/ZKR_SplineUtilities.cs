using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Track;

/// <summary>Questions about the loaded track: which point of it is nearest, which lanes lie beside each other, where its edges are.</summary>
public static class ZKR_SplineUtilities
{
    private static readonly List<(RuntimeTrackPiece Piece, int Knot)> s_candidates = [];
    private static readonly List<int> s_visited = [];

    private static TrackNew Track => RaceScene.Track;

    /// <summary>The nearest point on the current piece, its lanes beside and the next pieces. The current piece becomes the one that was found.</summary>
    public static SplinePosition GetClosestSplinePositionFromAdjacentSplines(
        Vector3 position, ref RuntimeTrackPiece? currentPiece, Vector3? planeNormal, Direction direction, bool lookBack, SplinePosition previous = default)
    {
        if (currentPiece is null)
        {
            return GetClosestSplinePositionFromAllSplines(position, ref currentPiece, planeNormal);
        }
        RuntimeTrackPiece start = currentPiece;
        s_candidates.Clear();
        s_candidates.Add((start, previous.m_knotIndex));
        AddLaneChanges(start, direction, previous.m_knotIndex, previous.m_splineDistance);
        AddNeighbour(start.NextPiece, direction, 0);
        if (lookBack)
        {
            AddNeighbour(start.PreviousPiece, direction, -1);
        }
        bool inPlane = !start.Spline.IsContinuous || start.NextPiece?.Spline.IsContinuous == false
            || (lookBack && start.PreviousPiece?.Spline.IsContinuous == false);
        (SplinePosition found, float best) = (default, float.MaxValue);
        foreach ((RuntimeTrackPiece piece, int knot) in s_candidates)
        {
            int last = piece.Spline.KnotCount - 1;
            SplinePosition nearest = piece.Spline.FindNearestPointOnSpline(position, inPlane ? planeNormal : null, out float distance, knot < 0 || knot > last ? last : knot);
            if (distance < best)
            {
                (found, best, currentPiece) = (nearest, distance, piece);
                if (!inPlane && distance < LaneChangeDetectionToleranceMinSq)
                {
                    break;
                }
            }
        }
        s_candidates.Clear();                                               // they would hold on to the track
        return found;
    }

    /// <summary>The nearest point of the whole track.</summary>
    public static SplinePosition GetClosestSplinePositionFromAllSplines(Vector3 position, ref RuntimeTrackPiece? piece, Vector3? planeNormal)
    {
        (SplinePosition found, float best) = (default, float.MaxValue);
        for (int i = 0; i < Track.PiecesCount; i++)
        {
            RuntimeTrackPiece candidate = Track.Pieces[i];
            SplinePosition nearest = candidate.Spline.FindNearestPointOnSpline(position, candidate.Spline.IsContinuous ? null : planeNormal, out float distance, -1);
            if (distance < best)
            {
                (found, best, piece) = (nearest, distance, candidate);
            }
        }
        return found;
    }

    /// <summary>Finds where on the track an object stands, from the piece on which it was, and writes that into its location.</summary>
    public static void GetClosestTrackObjectLocation(Vector3 position, Quaternion rotation, int trackPieceID, TrackObjectLocation into)
    {
        Vector3 up = Vector3.Transform(Vector3.UnitY, rotation);
        RuntimeTrackPiece? piece = Track.GetTrackPieceFromID(trackPieceID);
        SplinePosition nearest = GetClosestSplinePositionFromAdjacentSplines(position, ref piece, up, Direction.Forward, lookBack: true);
        if (!nearest.m_valid)
        {
            nearest = GetClosestSplinePositionFromAllSplines(position, ref piece, up);
        }
        piece!.Spline.GetTransformFromTValue(out Vector3 point, out Quaternion road, nearest.m_knotIndex, nearest.m_t);
        Vector3 roadUp = Vector3.Transform(Vector3.UnitY, road);
        float offset = LaneSeperationHalved;
        Vector3 onRibbon = GetPositionOnRibbon(position + Maths.Project(point - position, roadUp), nearest, Vector3.Transform(Vector3.UnitX, road), roadUp, ref offset);
        into.Set(piece.ChunkID, piece.Identifier, nearest.m_splineDistance, offset, onRibbon, Maths.FromTo(up, roadUp) * rotation, null);
    }

    /// <summary>How many lanes lie beside each other here; -1 for no piece.</summary>
    public static int GetLaneCount(RuntimeTrackPiece? piece)
    {
        if (piece is null)
        {
            return -1;
        }
        s_visited.Clear();
        return 1 + CountLanes(piece, Direction.Left) + CountLanes(piece, Direction.Right);
    }

    /// <summary>The piece so many lanes further in a direction, the piece's own lane counted, or the outermost one.</summary>
    public static RuntimeTrackPiece? GetLane(RuntimeTrackPiece? piece, Direction direction, int laneCount)
    {
        if (laneCount < 1)
        {
            return null;
        }
        for (int i = 1; i < laneCount && piece is not null && FirstLaneChange(piece, direction) is { } beside; i++)
        {
            piece = beside;
        }
        return piece;
    }

    /// <summary>Moves piece and position to the lane beside; false when there is none, or when it is the outermost one.</summary>
    public static bool GetAdjacentSpline(ref RuntimeTrackPiece piece, ref SplinePosition splinePosition, Vector3? planeNormal, Direction direction)
    {
        if (FirstLaneChange(piece, direction) is not { } beside)
        {
            return false;
        }
        piece = beside;
        if (piece.GetLaneChangePiece(direction, splinePosition.m_splineDistance) is null)
        {
            return false;
        }
        splinePosition = piece.Spline.FindNearestPointOnSpline(splinePosition.m_position, piece.Spline.IsContinuous ? null : planeNormal, out _, splinePosition.m_knotIndex);
        return true;
    }

    /// <summary>Puts a place onto the road's cross-section, at most so far from the lane's middle as the distance says; the distance becomes the real one.</summary>
    public static Vector3 GetPositionOnRibbon(Vector3 targetPosition, in SplinePosition splinePosition, Vector3 right, Vector3 up, ref float distanceFromLaneCentre)
    {
        float limit = distanceFromLaneCentre;
        Vector3 way = Maths.ProjectOnPlane(targetPosition - splinePosition.m_position, up);
        distanceFromLaneCentre = Math.Clamp(Vector3.Dot(right, way), -limit, limit);
        return splinePosition.m_position + (right * distanceFromLaneCentre);
    }

    /// <summary>On which side a vehicle scrapes along the road's outer edge, or null.</summary>
    public static Direction? IsGrindingEdge(RuntimeTrackPiece piece, Vector3 position, Quaternion rotation, in SplinePosition splinePosition, Vector3 right, float halfLength, float halfWidth, float grindDistance)
    {
        if (IsGrindingEdge(piece, Direction.Left, position, rotation, splinePosition, right, halfLength, halfWidth, grindDistance))
        {
            return Direction.Left;
        }
        return IsGrindingEdge(piece, Direction.Right, position, rotation, splinePosition, right, halfLength, halfWidth, grindDistance) ? Direction.Right : null;
    }

    /// <summary>The place so many metres further along the track; not valid where the track ends.</summary>
    public static SplinePosition AdvanceDistanceAlongSpline(ref RuntimeTrackPiece piece, float currentDistance, float searchDistance)
    {
        while (searchDistance > 0 && piece.NextPiece is not null)
        {
            float left = piece.Spline.GetCummulativeDistance() - currentDistance;
            if (searchDistance <= left)
            {
                return piece.Spline.GetPositionOnSplineWithDistance(currentDistance + searchDistance);
            }
            (piece, searchDistance, currentDistance) = (piece.NextPiece, searchDistance - left, 0);
        }
        return default;
    }

    /// <summary>Whether the nearest knot of a type, forwards or backwards along the track, is within a distance.</summary>
    public static bool CheckKnotOfTypeInDistance(RuntimeTrackPiece? piece, in SplinePosition place, KnotTrackType type, Direction direction, int piecesToSearch, float threshold)
    {
        (int knot, int step) = (place.m_knotIndex, direction == Direction.Forward ? 1 : -1);
        for (; piecesToSearch > 0 && piece is not null; piecesToSearch--)
        {
            for (; knot >= 0 && knot < piece.Spline.KnotCount; knot += step)
            {
                if (piece.Spline.GetKnotType(knot) == type)
                {
                    return Vector3.DistanceSquared(piece.Spline.GetKnotTransform(knot).Location, place.m_position) <= threshold * threshold;
                }
            }
            piece = step > 0 ? piece.NextPiece : piece.PreviousPiece;
            knot = step > 0 ? 0 : (piece?.Spline.KnotCount ?? 0) - 1;
        }
        return false;
    }

    /// <summary>Fills the list with the pieces that a way of so many metres passes.</summary>
    public static void GetPathPieces(List<RuntimeTrackPiece> path, RuntimeTrackPiece? piece, float startPoint, float distanceForward)
    {
        path.Clear();
        float sum = 0;
        for (; piece is not null && startPoint + distanceForward >= sum; piece = piece.NextPiece)
        {
            path.Add(piece);
            sum += piece.Spline.TotalLength;
        }
    }

    /// <summary>Fills the list with the numbers of a piece, so many pieces before it and so many after it.</summary>
    public static void GetPath(List<int> path, RuntimeTrackPiece? piece, int chunksForward, int chunksBackward)
    {
        path.Clear();
        int count = chunksForward + 1;
        for (; chunksBackward > 0 && piece?.PreviousPiece is { } previous; chunksBackward--, count++)
        {
            piece = previous;
        }
        for (; count > 0 && piece is not null; count--, piece = piece.NextPiece)
        {
            path.Add(piece.Identifier);
        }
    }

    /// <summary>Whether a place has one of the included markups, if any are given, and none of the excluded ones.</summary>
    public static bool PieceHasValidMarkup(RuntimeTrackPiece piece, List<TrackMarkupTypes>? include, List<TrackMarkupTypes>? exclude, float splineDistance) =>
        (include is not { Count: > 0 } || PieceIncludesMarkupAtDistance(piece, include, splineDistance))
        && (exclude is not { Count: > 0 } || !PieceIncludesMarkupAtDistance(piece, exclude, splineDistance));

    public static bool PieceIncludesMarkupAtDistance(RuntimeTrackPiece piece, List<TrackMarkupTypes> types, float splineDistance)
    {
        foreach (TrackMarkupTypes type in types)
        {
            if (piece.ContainsMarkupType(type, splineDistance))
            {
                return true;
            }
        }
        return false;
    }

    private static void AddLaneChanges(RuntimeTrackPiece piece, Direction direction, int knot, float? distance)
    {
        foreach (RuntimeTrackPiece.LaneChange change in piece.LaneChanges)
        {
            bool covers = distance is not { } d || (change.StartSplineDistance <= d && d < change.StartSplineDistance + change.DurationSplineDistance);
            if (covers && (direction == Direction.Forward || change.Direction == direction) && Track.GetTrackPieceFromID(change.DestinationPieceID) is { } beside)
            {
                s_candidates.Add((beside, knot));
            }
        }
    }

    private static void AddNeighbour(RuntimeTrackPiece? piece, Direction direction, int knot)
    {
        if (piece is not null)
        {
            s_candidates.Add((piece, knot));
            AddLaneChanges(piece, direction, knot, null);
        }
    }

    private static int CountLanes(RuntimeTrackPiece piece, Direction direction)
    {
        int count = 0;
        for (RuntimeTrackPiece? beside = FirstLaneChange(piece, direction); beside is not null && !s_visited.Contains(beside.Identifier); beside = FirstLaneChange(beside, direction))
        {
            s_visited.Add(beside.Identifier);
            count++;
        }
        return count;
    }

    private static RuntimeTrackPiece? FirstLaneChange(RuntimeTrackPiece piece, Direction direction)
    {
        foreach (RuntimeTrackPiece.LaneChange change in piece.LaneChanges)
        {
            if (change.Direction == direction)
            {
                return Track.GetTrackPieceFromID(change.DestinationPieceID);
            }
        }
        return null;
    }

    private static bool IsGrindingEdge(RuntimeTrackPiece piece, Direction direction, Vector3 position, Quaternion rotation, in SplinePosition splinePosition, Vector3 right, float halfLength, float halfWidth, float grindDistance)
    {
        const int mostLanes = 4;
        for (int i = 0; piece.GetLaneChangePiece(direction, splinePosition.m_splineDistance) is { } beside; i++)
        {
            if (i == mostLanes)
            {
                return false;
            }
            piece = beside;
        }
        SplinePosition outermost = piece.Spline.FindNearestPointOnSpline(position, null, out _, splinePosition.m_knotIndex);
        float across = Vector3.Dot(right, GetSplineToCollisionPoint(direction, position, rotation, outermost, right, halfLength, halfWidth));
        return (direction == Direction.Right ? across > 0 : across <= 0) && Math.Abs(across) > grindDistance;
    }

    /// <summary>From the lane's middle to the vehicle's corner on a side. The more the vehicle stands across, the more its length counts.</summary>
    public static Vector3 GetSplineToCollisionPoint(Direction direction, Vector3 position, Quaternion rotation, in SplinePosition splinePosition, Vector3 right, float halfLength, float halfWidth)
    {
        (Vector3 point, Quaternion road) = (splinePosition.m_position, Quaternion.Identity);
        splinePosition.GetTransform(ref point, ref road);
        float across = Maths.Angle(rotation, road) / 90;
        float extent = (across * halfLength) + ((1 - across) * halfWidth);
        return position - splinePosition.m_position + (right * (direction == Direction.Left ? -extent : extent));
    }
}
