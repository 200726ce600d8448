using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>One lane through one chunk of the track: its path, its neighbours, and what is to know about it.</summary>
public sealed class RuntimeTrackPiece(int identifier, int chunkID, LightWeightSegmentedPath spline, int nextPieceID, int previousPieceID, RuntimeTrackPiece.LaneChange[] laneChanges)
{
    /// <summary>A lane change is still found this far behind its end.</summary>
    private const float LaneChangeTolerance = 0.5f;

    private readonly List<TrackMarkup> m_markup = [];
    private readonly List<SurfaceMarkup> m_surfaces = [];
    private readonly List<TrackObstacle> m_trackObstacles = [];
    private TrackNew m_track = null!;
    private RuntimeTrackPiece[] m_hexPieces = [];

    /// <summary>What an obstacle lets racers do.</summary>
    [Flags]
    public enum TrackObstacleFlags { None = 0, CanRollUnder = 1, CanJumpOver = 2 }

    /// <summary>The piece's place in the track's list.</summary>
    public int Identifier { get; } = identifier;

    public int ChunkID { get; } = chunkID;

    public LightWeightSegmentedPath Spline { get; } = spline;

    public int NextPieceID { get; } = nextPieceID;

    public RuntimeTrackPiece? NextPiece { get; private set; }

    public RuntimeTrackPiece? PreviousPiece { get; private set; }

    /// <summary>Where on this piece a racer that comes from a neighbour goes on.</summary>
    public float NextPieceDistance => 0;

    public ReadOnlySpan<LaneChange> LaneChanges => laneChanges;

    public IReadOnlyList<TrackObstacle> TrackObstacles => m_trackObstacles;

    /// <summary>Links the piece once all pieces of the track exist.</summary>
    public void Initialise(TrackNew track, IEnumerable<RuntimeTrackPiece> allPiecesInHex)
    {
        m_track = track;
        NextPiece = track.GetTrackPieceFromID(NextPieceID);
        PreviousPiece = track.GetTrackPieceFromID(previousPieceID);
        m_hexPieces = [.. allPiecesInHex.Where(piece => !ReferenceEquals(piece, this))];
    }

    public void AddMarkup(TrackMarkupTypes type, float start, float end) => m_markup.Add(new TrackMarkup(type, start, end));

    public void AddSurface(TrackSurfaceTypes type, float start, float end) => m_surfaces.Add(new SurfaceMarkup(type, start, end));

    public void AddObstacle(TrackObstacle obstacle) => m_trackObstacles.Add(obstacle);

    public IReadOnlyList<TrackMarkup> GetMarkup() => m_markup;

    public bool ContainsMarkupType(TrackMarkupTypes type, float splinePosition)
    {
        foreach (TrackMarkup markup in m_markup)
        {
            if (markup.MarkupType == type && markup.StartPosition <= splinePosition && splinePosition <= markup.EndPosition)
            {
                return true;
            }
        }
        return false;
    }

    public bool ContainsMarkupType(TrackMarkupTypes type)
    {
        foreach (TrackMarkup markup in m_markup)
        {
            if (markup.MarkupType == type)
            {
                return true;
            }
        }
        return false;
    }

    /// <summary>The piece to which one can change here, or null.</summary>
    public RuntimeTrackPiece? GetLaneChangePiece(TrackConstants.Direction direction, float splineDistance)
    {
        if ((direction == TrackConstants.Direction.Right && ContainsMarkupType(TrackMarkupTypes.RightBorder, splineDistance))
            || (direction == TrackConstants.Direction.Left && ContainsMarkupType(TrackMarkupTypes.LeftBorder, splineDistance)))
        {
            return null;
        }
        int last = TrackConstants.InvalidPieceID;
        (float minStart, float maxEnd) = (float.MaxValue, float.MinValue);
        foreach (LaneChange change in laneChanges)
        {
            if (change.Direction != direction)
            {
                continue;
            }
            float end = change.StartSplineDistance + change.DurationSplineDistance + LaneChangeTolerance;
            if (change.StartSplineDistance <= splineDistance && splineDistance < end)
            {
                return m_track.GetTrackPieceFromID(change.DestinationPieceID);
            }
            (last, minStart, maxEnd) = (change.DestinationPieceID, Math.Min(minStart, change.StartSplineDistance), Math.Max(maxEnd, end));
        }
        if (last == TrackConstants.InvalidPieceID || Spline.IsContinuous)
        {
            return null;
        }
        KnotTrackType type = Spline.GetKnotType(splineDistance);
        bool open = splineDistance >= maxEnd ? type == KnotTrackType.Track : splineDistance >= minStart && type == KnotTrackType.None;
        return open ? m_track.GetTrackPieceFromID(last) : null;
    }

    /// <summary>The surface that begins nearest before a place, or 0.</summary>
    public TrackSurfaceTypes GetTrackSurfaceType(float splineDistance)
    {
        (TrackSurfaceTypes found, float nearest) = (0, float.MaxValue);
        for (int i = m_surfaces.Count - 1; i >= 0; i--)
        {
            SurfaceMarkup surface = m_surfaces[i];
            float since = splineDistance - surface.StartPosition;
            if (since >= 0 && splineDistance <= surface.EndPosition + TrackConstants.SplineLengthTolerance && since < nearest)
            {
                (found, nearest) = (surface.SurfaceType, since);
            }
        }
        return found;
    }

    /// <summary>Fills the list with the pieces beside this one.</summary>
    public int GetAllPiecesInHex(List<RuntimeTrackPiece> container, bool includeSelf)
    {
        container.Clear();
        return AppendAllPiecesInHex(container, includeSelf);
    }

    public int AppendAllPiecesInHex(List<RuntimeTrackPiece> container, bool includeSelf)
    {
        container.AddRange(m_hexPieces);
        if (includeSelf)
        {
            container.Add(this);
        }
        return container.Count;
    }

    public bool IsPieceInSameHexAs(RuntimeTrackPiece other) => other.ChunkID == ChunkID;

    /// <summary>The piece beside this one that lies on the same lane as another piece, or null.</summary>
    public RuntimeTrackPiece? GetPieceInHexThatIsInTheSameLaneAs(RuntimeTrackPiece connectingPiece, int numSegmentsToSearchBack, int numSegmentsToSearchForward)
    {
        if (IsPieceInSameHexAs(connectingPiece))
        {
            return connectingPiece;
        }
        RuntimeTrackPiece? piece = connectingPiece.PreviousPiece;
        for (int i = 0; i < numSegmentsToSearchBack && piece is not null; i++, piece = piece.PreviousPiece)
        {
            if (IsPieceInSameHexAs(piece))
            {
                return piece;
            }
        }
        piece = connectingPiece.NextPiece;
        for (int i = 0; i < numSegmentsToSearchForward && piece is not null; i++, piece = piece.NextPiece)
        {
            if (IsPieceInSameHexAs(piece))
            {
                return piece;
            }
        }
        return null;
    }

    /// <summary>Metres along the track to the next obstacle of a kind, or the largest number.</summary>
    public float GetDistanceToNextTrackObstacle(float currentSplineDistance, float searchDistance, TrackObstacleFlags obstacleFlags, out TrackObstacle? nextObstacle)
    {
        float passed = 0;
        for (RuntimeTrackPiece? piece = this; piece is not null && searchDistance > 0; piece = piece.NextPiece)
        {
            foreach (TrackObstacle obstacle in piece.m_trackObstacles)
            {
                float ahead = obstacle.SplineDistance - currentSplineDistance;
                if (obstacle.Matches(obstacleFlags) && ahead >= 0 && ahead <= searchDistance)
                {
                    nextObstacle = obstacle;
                    return passed + ahead;
                }
            }
            float step = piece.Spline.TotalLength - currentSplineDistance;
            (searchDistance, passed, currentSplineDistance) = (searchDistance - step, passed + step, 0);
        }
        nextObstacle = null;
        return float.MaxValue;
    }

    /// <summary>Metres along the track back to the last obstacle of a kind, or the largest number.</summary>
    public float GetDistanceToPreviousTrackObstacle(float currentSplineDistance, float searchDistance, TrackObstacleFlags obstacleFlags, out TrackObstacle? previousObstacle)
    {
        float passed = 0;
        for (RuntimeTrackPiece? piece = this; piece is not null && searchDistance > 0;)
        {
            foreach (TrackObstacle obstacle in piece.m_trackObstacles)
            {
                float behind = currentSplineDistance - obstacle.SplineDistance;
                if (obstacle.Matches(obstacleFlags) && behind >= 0 && behind <= searchDistance)
                {
                    previousObstacle = obstacle;
                    return passed + behind;
                }
            }
            searchDistance -= currentSplineDistance;
            passed += currentSplineDistance;
            piece = piece.PreviousPiece;
            currentSplineDistance = piece?.Spline.TotalLength ?? 0;
        }
        previousObstacle = null;
        return float.MaxValue;
    }

    /// <summary>A way sideways to another piece, open over a part of this one.</summary>
    public readonly record struct LaneChange(TrackConstants.Direction Direction, int DestinationPieceID, float StartSplineDistance, float DurationSplineDistance);

    /// <summary>A part of the piece that computer drivers and racers know something about.</summary>
    public readonly record struct TrackMarkup(TrackMarkupTypes MarkupType, float StartPosition, float EndPosition);

    /// <summary>A part of the piece with its surface.</summary>
    public readonly record struct SurfaceMarkup(TrackSurfaceTypes SurfaceType, float StartPosition, float EndPosition);

    /// <summary>Something in the way.</summary>
    public sealed record TrackObstacle(SceneObject? SceneObject, float SplineDistance, Vector3 SplinePosition, TrackObstacleFlags Flags)
    {
        public bool Matches(TrackObstacleFlags flags) => flags == TrackObstacleFlags.None || (flags & Flags) != 0;
    }
}
