using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>Tells about how far along the lap any place is, without a search: good enough for what is shown, while the race's order is measured exactly.</summary>
public sealed class TrackPlayerProgress : ComponentSingleton<TrackPlayerProgress>
{
    private readonly Dictionary<int, TrackPlayerProgressSegment> m_segments = [];

    /// <summary>Metres of a lap on the shortest way.</summary>
    public float ShortestTrackLength { get; private set; }

    /// <summary>Measures the track anew.</summary>
    public void SetUp(IEnumerable<TrackWorldChunk> chunks, float lapLength)
    {
        m_segments.Clear();
        ShortestTrackLength = lapLength;
        foreach (TrackWorldChunk chunk in chunks)
        {
            LightWeightSegmentedPath lane = chunk.ShortestPiece.Spline;
            (Vector3 from, Vector3 to) = (lane.GetKnotTransform(0).Location, lane.GetKnotTransform(lane.KnotCount - 1).Location);
            m_segments.Add(chunk.ID, new TrackPlayerProgressSegment(chunk.ID, chunk.DistanceFromEnd, from, to, chunk.Length * chunk.Pace / Vector3.Distance(from, to)));
        }
    }

    public TrackPlayerProgressSegment GetProgressSegment(RuntimeTrackPiece piece) => m_segments[piece.ChunkID];

    /// <summary>Metres from a place on a piece to the finish line; just behind the line they are below zero.</summary>
    public float GetDistanceFromEnd(RuntimeTrackPiece? piece, Vector3 position) => piece is null ? 0 : GetProgressSegment(piece).GetDistanceFromEnd(position);

    /// <summary>Metres of road from one place ahead to another; below zero when that one lies behind.</summary>
    public float GetDistanceBetween(RuntimeTrackPiece? piece, Vector3 position, RuntimeTrackPiece? otherPiece, Vector3 other) =>
        MathF.IEEERemainder(GetDistanceFromEnd(piece, position) - GetDistanceFromEnd(otherPiece, other), ShortestTrackLength);
}
