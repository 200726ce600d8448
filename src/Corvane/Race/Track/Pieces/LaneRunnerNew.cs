namespace Corvane.Race.Track;

/// <summary>Runs along the lanes of a track, from piece to piece.</summary>
public sealed class LaneRunnerNew : Tracker
{
    /// <summary>The runner's position is smoothed over so far ahead and behind.</summary>
    private const float SmoothingDistance = 0.5f;

    private RuntimeTrackPiece m_piece;

    /// <summary>The piece that a look ahead has come to.</summary>
    private RuntimeTrackPiece m_runningOn;

    public LaneRunnerNew(RuntimeTrackPiece piece, float splineDistance)
    {
        m_piece = m_runningOn = piece;
        SetPosition(piece, splineDistance);
    }

    /// <summary>The piece on which the runner is.</summary>
    public RuntimeTrackPiece Piece => m_piece;

    public Vector3 Position { get; private set; }

    /// <summary>The point of the lane itself.</summary>
    public Vector3 UnSmoothedPosition => m_position.m_position;

    public Quaternion Rotation { get; private set; }

    public KnotTrackType LastKnotTrackType => m_piece.Spline.GetKnotType(KnotIndex);

    public void SetPosition(RuntimeTrackPiece piece, float splineDistance)
    {
        m_piece = m_runningOn = piece;
        Reset(piece.Spline.GetPositionOnSplineWithDistance(splineDistance));
        Recalculate();
    }

    /// <summary>Runs on by a distance, or back by a negative one.</summary>
    public void Advance(float distance)
    {
        IsReverse = distance < 0;
        AdvanceDistanceAlongSpline(Math.Abs(distance));
        m_piece = m_runningOn;
        Recalculate();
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
        RuntimeTrackPiece? piece = m_piece.PreviousPiece;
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

    protected override BaseSpline? AdvanceToNextSpline(bool reverse, out float connectingDistance)
    {
        connectingDistance = 0;
        if ((reverse ? m_runningOn.PreviousPiece : m_runningOn.NextPiece) is not { } next)
        {
            return null;
        }
        (m_runningOn, connectingDistance) = (next, next.NextPieceDistance);
        return next.Spline;
    }

    protected override void OnReturned() => m_runningOn = m_piece;

    private void Recalculate()
    {
        (Vector3 point, Quaternion rotation) = (default, Quaternion.Identity);
        m_position.GetTransform(ref point, ref rotation);
        Rotation = rotation;
        if (LastKnotTrackType == KnotTrackType.Spring)
        {
            Position = point;
            return;
        }
        Vector3 middle = (CalculateDeltaFromCurrentPosition(SmoothingDistance).m_position + CalculateDeltaFromCurrentPosition(-SmoothingDistance).m_position) / 2;
        Position = middle + Maths.Project(point - middle, Vector3.Transform(Vector3.UnitY, rotation));
    }
}
