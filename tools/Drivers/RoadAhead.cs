using System.Numerics;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Engine;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

/// <summary>What somebody behind a kart sees of the road: where it turns, which lanes there are, and what stands on them.</summary>
internal sealed class RoadAhead(Character racer)
{
    /// <summary>How far ahead things are looked at, in metres.</summary>
    private const float Sight = 85;

    /// <summary>So far beside the own way nothing is hit.</summary>
    private const float Clearance = 1.9f;

    /// <summary>A pad is worth a move of so many metres.</summary>
    private const float WorthForPad = 4;

    private static readonly TrackObjectTypes[] s_dangers = [TrackObjectTypes.TrackObstacle, TrackObjectTypes.WeaponPlaceable];

    private MainTrackMovementController Movement => racer.TrackMovementController;

    /// <summary>Degrees a second by which the road will turn there at the racer's speed, positive to the right.</summary>
    public float TurnRate(float distance)
    {
        Vector3 near = Forward(At(distance - 6).Road), far = Forward(At(distance + 6).Road);
        return Angle(near, far) / 12 * racer.CurrentSpeed;
    }

    /// <summary>Degrees by which the racer heads to the right of the road.</summary>
    public float Heading() => Angle(Forward(Movement.SplineRotation), Forward(racer.CurrentRotation));

    /// <summary>Metres from the racer to the way that it should take, positive to the right: past dangers, into boxes and over pads, else away from the edges.</summary>
    public float WayToTake()
    {
        float own = Movement.RibbonOffset;
        bool left = HasLane(Direction.Left), right = HasLane(Direction.Right);
        foreach (TrackObjectTypes danger in s_dangers)
        {
            if (Beside(danger) is { } place && Math.Abs(place - own) < Clearance)
            {
                return (right && (place < own || !left) ? place + LaneSeperation : place - LaneSeperation) - own;
            }
        }
        if (racer.Params.GetPowerupType() == 0 && Beside(TrackObjectTypes.PowerUp) is { } box)
        {
            return box - own;
        }
        if (Beside(TrackObjectTypes.BoostPad) is { } pad && Math.Abs(pad - own) < WorthForPad)
        {
            return pad - own;
        }
        return (left ? 0 : LaneSeperation) - (right ? 0 : LaneSeperation) - own;
    }

    /// <summary>How far beside the middle of the racer's lane the nearest thing of a kind stands, or null.</summary>
    private float? Beside(TrackObjectTypes type)
    {
        RuntimeTrackPiece? piece = Movement.CurrentTrackPiece;
        if (RaceWorldInformation.Instance!.GetNearbyTrackObject(type, piece!, Movement.SplineDistance, 2) is not { } thing
            || Vector3.Distance(thing.Position, racer.CurrentPosition) > Sight)
        {
            return null;
        }
        for (int i = 0; piece is not null && piece.ChunkID != thing.TrackChunkID; i++, piece = piece.NextPiece)
        {
            if (i == 2)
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
        return Vector3.Dot(thing.Position - point, Vector3.Transform(Vector3.UnitX, road));
    }

    private bool HasLane(Direction side) => Movement.CurrentTrackPiece!.GetLaneChangePiece(side, Movement.SplineDistance) is not null;

    private (Vector3 Point, Quaternion Road) At(float distance)
    {
        RuntimeTrackPiece piece = Movement.CurrentTrackPiece!;
        float place = Math.Max(0, Movement.SplineDistance + distance);
        while (place > piece.Spline.TotalLength && piece.NextPiece is { } next)
        {
            (place, piece) = (place - piece.Spline.TotalLength, next);
        }
        (Vector3 point, Quaternion road) = (default, Quaternion.Identity);
        piece.Spline.GetPositionOnSplineWithDistance(place).GetTransform(ref point, ref road);
        return (point, road);
    }

    private static Vector3 Forward(Quaternion rotation) => Vector3.Transform(Vector3.UnitZ, rotation);

    /// <summary>Degrees from one direction to another, seen from above.</summary>
    private static float Angle(Vector3 from, Vector3 to) =>
        MathF.Atan2((from.Z * to.X) - (from.X * to.Z), (from.X * to.X) + (from.Z * to.Z)) * 180 / MathF.PI;
}
