namespace Corvane.Race.Track;

/// <summary>Runs along the lanes of a track, from piece to piece.</summary>
public sealed class LaneRunnerNew : Tracker
{
    private const int PoolSize = 100;

    /// <summary>The runner's position is smoothed over so far ahead and behind.</summary>
    private const float SmoothingDistance = 0.5f;

    private RuntimeTrackPiece? m_piece;

    static LaneRunnerNew() => ObjectPool<LaneRunnerNew>.InitialisePool(PoolSize);

    /// <summary>The piece on which the runner is.</summary>
    public RuntimeTrackPiece? Piece => m_piece;

    public Vector3 Position { get; private set; }

    /// <summary>The point of the lane itself.</summary>
    public Vector3 UnSmoothedPosition { get; private set; }

    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    public KnotTrackType LastKnotTrackType => m_position.m_spline?.GetKnotType(KnotIndex) ?? KnotTrackType.Track;

    /// <summary>A runner at a distance on a piece. Who is through with it releases it.</summary>
    public static LaneRunnerNew CreateLaneRunner(RuntimeTrackPiece piece, float splineDistance)
    {
        LaneRunnerNew runner = ObjectPool<LaneRunnerNew>.Spawn();
        runner.SetPosition(piece, splineDistance);
        return runner;
    }

    /// <summary>A runner at the point of a piece that is nearest to a place.</summary>
    public static LaneRunnerNew CreateLaneRunner(Vector3 position, RuntimeTrackPiece piece)
    {
        LaneRunnerNew runner = ObjectPool<LaneRunnerNew>.Spawn();
        runner.SetPosition(position, piece);
        return runner;
    }

    public static void ReleaseLaneRunner(ref LaneRunnerNew? runner) => ObjectPool<LaneRunnerNew>.DespawnAndNullify(ref runner);

    public void SetPosition(RuntimeTrackPiece piece, float splineDistance) => Place(piece, piece.Spline.GetPositionOnSplineWithDistance(splineDistance));

    public void SetPosition(Vector3 position, RuntimeTrackPiece piece) => Place(piece, piece.Spline.FindNearestPointOnSpline(position));

    /// <summary>Goes to the start of a knot.</summary>
    public void SetPosition(RuntimeTrackPiece piece, int knotIndex) => Place(piece, piece.Spline.GetPositionFromTValue(knotIndex, 0));

    /// <summary>Runs on by a distance, or back by a negative one.</summary>
    public void AdvanceDistanceAlongSpline(float distance)
    {
        IsReverse = distance < 0;
        AdvanceDistanceAlongSpline_virtualFunctionCallback(Math.Abs(distance));
        Recalculate();
    }

    /// <summary>Goes to the start of the next knot, if need be on the next piece.</summary>
    public void AdvanceToNextKnot()
    {
        RuntimeTrackPiece? next = Neighbour(m_piece, IsReverse);
        if (AdvanceToNextKnot(next?.Spline, next?.NextPieceDistance ?? 0))
        {
            m_piece = next;
        }
    }

    public override SplinePosition CalculateDeltaFromCurrentPosition(float distance)
    {
        (SplinePosition there, RuntimeTrackPiece? piece, bool reverse) = (m_position, m_piece, distance < 0);
        there.m_segmentDistance += distance;
        there.m_splineDistance += distance;
        while (HandleEndOfSplineSegmentNew(ref there))
        {
            float left = there.m_segmentDistance;
            piece = Neighbour(piece, reverse);
            if (piece is null)
            {
                (there.m_segmentDistance, there.m_splineDistance) = reverse ? (0, 0) : (GetCurrentSplineSegmentLength(there), there.m_spline!.TotalLength);
                break;
            }
            HandleMoveToNextSpline(ref there, reverse, piece.Spline, piece.NextPieceDistance);
            there.m_segmentDistance += left;
            there.m_splineDistance += left;
        }
        Refresh(ref there);
        return there;
    }

    /// <summary>How far this runner is ahead of another one, which is looked for on so many pieces; false when it is not found behind.</summary>
    public bool DistanceToLaneRunner(LaneRunnerNew other, int piecesToCheck, out float distance)
    {
        distance = SplineDistance - other.SplineDistance;
        if (ReferenceEquals(other.m_piece, m_piece))
        {
            return distance >= 0;
        }
        float passed = SplineDistance;
        RuntimeTrackPiece? piece = m_piece?.PreviousPiece;
        for (int i = 1; i < piecesToCheck && piece is not null; i++, piece = piece.PreviousPiece)
        {
            if (ReferenceEquals(piece, other.m_piece))
            {
                distance = passed + piece.Spline.TotalLength - other.SplineDistance;
                return true;
            }
            passed += piece.Spline.TotalLength;
        }
        return false;
    }

    protected override BaseSpline? AdvanceToNextSpline(bool reverse, out float delta)
    {
        RuntimeTrackPiece? next = Neighbour(m_piece, reverse);
        (m_piece, delta) = (next ?? m_piece, next?.NextPieceDistance ?? 0);
        return next?.Spline;
    }

    private static RuntimeTrackPiece? Neighbour(RuntimeTrackPiece? piece, bool reverse) => reverse ? piece?.PreviousPiece : piece?.NextPiece;

    private void Place(RuntimeTrackPiece piece, SplinePosition position)
    {
        m_piece = piece;
        Reset(position);
        Recalculate();
    }

    private void Recalculate()
    {
        GetTransform(out Vector3 point, out Quaternion rotation);
        (UnSmoothedPosition, Rotation) = (point, rotation);
        if (LastKnotTrackType == KnotTrackType.Spring)
        {
            Position = point;
            return;
        }
        Vector3 middle = (CalculateDeltaFromCurrentPosition(SmoothingDistance).m_position + CalculateDeltaFromCurrentPosition(-SmoothingDistance).m_position) / 2;
        Position = middle + Maths.Project(point - middle, Vector3.Transform(Vector3.UnitY, rotation));
    }
}
