namespace Corvane.Race.Track;

/// <summary>Knows for each place without a road below it where the road goes on: there racers that fell are set down again.</summary>
public sealed class TrackRespawnPoints : Component
{
    private readonly List<SpawnPoint> m_points = [];

    public void AddSpawnPoint(SpawnPoint point) => m_points.Add(point);

    /// <summary>Where to go on after a fall, or null where nobody can fall.</summary>
    public SpawnPoint? CalculateRespawnPoint(int pieceID, int knotIndex) => m_points.Find(point => point.OriginPieceID == pieceID && point.KnotIndex == knotIndex);

    protected override void Awake()
    {
        foreach (RuntimeTrackPiece piece in GetComponent<TrackNew>()!.Pieces)
        {
            for (int knot = 0; knot < piece.Spline.KnotCount - 1; knot++)
            {
                if (piece.Spline.GetKnotType(knot) != KnotTrackType.Track && FindRoadBehind(piece, knot) is { } point)
                {
                    AddSpawnPoint(point);
                }
            }
        }
    }

    private static SpawnPoint? FindRoadBehind(RuntimeTrackPiece origin, int knotIndex)
    {
        int knot = knotIndex + 1;
        for (RuntimeTrackPiece? piece = origin; piece is not null && (piece != origin || knot > knotIndex); (piece, knot) = (piece.NextPiece, 0))
        {
            for (; knot < piece.Spline.KnotCount - 1; knot++)
            {
                if (piece.Spline.GetKnotType(knot) == KnotTrackType.Track)
                {
                    return new SpawnPoint(origin.Identifier, knotIndex, piece.Identifier, piece.Spline.GetCummulativeDistanceToKnot(knot - 1));
                }
            }
        }
        return null;
    }

    /// <param name="OriginPieceID">The piece on which a racer fell.</param>
    /// <param name="KnotIndex">The knot there.</param>
    /// <param name="DestinationPieceID">The piece on which it goes on.</param>
    /// <param name="DistanceAlongSpline">How far along that piece.</param>
    public sealed record SpawnPoint(int OriginPieceID, int KnotIndex, int DestinationPieceID, float DistanceAlongSpline);
}
