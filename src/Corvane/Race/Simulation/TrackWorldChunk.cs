using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>The lanes that run side by side through one part of the track, and what stands there.</summary>
public sealed class TrackWorldChunk(int id)
{
    public int ID { get; } = id;

    public List<RuntimeTrackPiece> Pieces { get; } = [];

    /// <summary>The chunks that follow, each once.</summary>
    public List<int> Next { get; } = [];

    public List<int> Previous { get; } = [];

    /// <summary>With room for what weapons leave on the road during the race.</summary>
    public Dictionary<TrackObjectTypes, List<TrackObjectLocation>> Objects { get; } = new()
    {
        [TrackObjectTypes.TrackObstacle] = new(4),
        [TrackObjectTypes.WeaponPlaceable] = new(4),
    };

    public bool HasObjects
    {
        get
        {
            foreach ((_, List<TrackObjectLocation> ofType) in Objects)
            {
                if (ofType.Count > 0)
                {
                    return true;
                }
            }
            return false;
        }
    }

    /// <summary>Metres of the shortest lane.</summary>
    public float Length { get; private set; } = float.MaxValue;

    public RuntimeTrackPiece ShortestPiece { get; private set; } = null!;

    /// <summary>Metres from the chunk's start to the finish line along the shortest way.</summary>
    public float DistanceFromEnd { get; set; } = float.MaxValue;

    /// <summary>By how much that distance shrinks with each metre; below 1 on the longer way through a fork.</summary>
    public float Pace { get; set; } = 1;

    public void Add(RuntimeTrackPiece piece)
    {
        if (piece.Spline.TotalLength < Length)
        {
            (ShortestPiece, Length) = (piece, piece.Spline.TotalLength);
        }
        Pieces.Add(piece);
        AddOnce(Next, piece.NextPiece);
        AddOnce(Previous, piece.PreviousPiece);
    }

    private static void AddOnce(List<int> chunks, RuntimeTrackPiece? piece)
    {
        if (piece is not null && !chunks.Contains(piece.ChunkID))
        {
            chunks.Add(piece.ChunkID);
        }
    }
}
