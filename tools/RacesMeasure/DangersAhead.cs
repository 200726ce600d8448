using System.Numerics;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Engine;
using Tarvo.Enums;

/// <summary>Where everything that hurts will be when the racer gets there: some of it crosses the road.</summary>
internal sealed class DangersAhead
{
    private const int ChunksAhead = 3;

    private static readonly TrackObjectTypes[] s_kinds = [TrackObjectTypes.TrackObstacle, TrackObjectTypes.WeaponPlaceable];

    private readonly Dictionary<TrackObjectLocation, (Vector3 Position, double Time, Vector3 Speed)> m_seen = [];
    private readonly List<float> m_places = [];

    public void Look(Character racer, float sight)
    {
        m_places.Clear();
        RuntimeTrackPiece own = racer.TrackMovementController.CurrentTrackPiece!, piece = own;
        for (int i = 0; i < ChunksAhead; i++, piece = piece.NextPiece ?? piece)
        {
            foreach (TrackObjectLocation thing in s_kinds.SelectMany(kind => RaceWorldInformation.Instance!.GetObjectsInChunk(kind, piece.ChunkID) ?? []))
            {
                Vector3 way = thing.Position - racer.CurrentPosition;
                float ahead = Vector3.Dot(way, Vector3.Transform(Vector3.UnitZ, racer.CurrentRotation));
                if (ahead > 0 && ahead < sight && PlaceOf(thing, own, SpeedOf(thing) * ahead / Math.Max(racer.CurrentSpeed, 10)) is { } place)
                {
                    m_places.Add(place);
                }
            }
        }
    }

    /// <summary>Whether a racer can pass so far beside the middle of its lane.</summary>
    public bool LeaveRoomAt(float place, float room) => m_places.TrueForAll(danger => Math.Abs(danger - place) > room);

    /// <summary>How far beside the middle of a racer's lane a thing stands, or will stand once it has moved on; null if the lane does not lead there.</summary>
    public static float? PlaceOf(TrackObjectLocation thing, RuntimeTrackPiece lane, Vector3 moved = default)
    {
        RuntimeTrackPiece? piece = lane;
        for (int i = 0; piece is not null && piece.ChunkID != thing.TrackChunkID; i++, piece = piece.NextPiece)
        {
            if (i == ChunksAhead)
            {
                return null;
            }
        }
        if (piece is null)
        {
            return null;
        }
        (Vector3 point, Quaternion road) = (default, Quaternion.Identity);
        piece.Spline.GetPositionOnSplineWithDistance(thing.SplineDistance).GetTransform(ref point, ref road);
        return Vector3.Dot(thing.Position + moved - point, Vector3.Transform(Vector3.UnitX, road));
    }

    /// <summary>The speed that a thing had between the last two places at which it was seen.</summary>
    private Vector3 SpeedOf(TrackObjectLocation thing)
    {
        if (!m_seen.TryGetValue(thing, out (Vector3 Position, double Time, Vector3 Speed) last))
        {
            last = (thing.Position, Time.Now, default);
        }
        else if (thing.Position != last.Position)
        {
            last = (thing.Position, Time.Now, (thing.Position - last.Position) / (float)Math.Max(Time.Now - last.Time, 0.01));
        }
        m_seen[thing] = last;
        return last.Speed;
    }
}
