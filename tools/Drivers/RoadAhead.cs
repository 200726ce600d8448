using System.Numerics;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Engine;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

/// <summary>What somebody behind a kart sees of the road: where it turns, which lanes there are, and what stands on them.</summary>
internal sealed class RoadAhead(Character racer, bool heedsEvents)
{
    /// <summary>How far ahead things are looked at, in metres.</summary>
    private const float Sight = 85;

    /// <summary>So far beside the own way nothing is hit.</summary>
    private const float Clearance = 2.2f;

    /// <summary>A pad is worth a move of so many metres.</summary>
    private const float WorthForPad = 4;

    /// <summary>So far ahead the driver wants to be in the slipstream of who leads, in metres.</summary>
    private const float WayIntoSlipstream = 25;

    private readonly DangersAhead m_dangers = new();
    private readonly SlipstreamTrailProvider? m_slipstream = !heedsEvents ? null
        : RaceCharactersManager.Instance!.Characters.FirstOrDefault(one => one.IsNeutral)?.GetComponentInChildren<SlipstreamTrailProvider>();

    private MainTrackMovementController Movement => racer.TrackMovementController;

    /// <summary>Degrees a second by which the road will turn there at the racer's speed, positive to the right.</summary>
    public float TurnRate(float distance)
    {
        Vector3 near = Forward(At(distance - 6).Road), far = Forward(At(distance + 6).Road);
        return Angle(near, far) / 12 * racer.CurrentSpeed;
    }

    /// <summary>Degrees by which the road will have turned after so many metres, positive to the right.</summary>
    public float Turn(float distance) => Angle(Forward(At(0).Road), Forward(At(distance).Road));

    /// <summary>Degrees by which the racer heads to the right of the road.</summary>
    public float Heading() => Angle(Forward(Movement.SplineRotation), Forward(racer.CurrentRotation));

    /// <summary>Whether the racer can go on beside the middle of its lane as it does.</summary>
    public bool IsFree { get; private set; }

    /// <summary>Whether the racer will soon come to boxes.</summary>
    public bool LeadsToBoxes => Beside(TrackObjectTypes.PowerUp) is not null;

    /// <summary>Metres from the racer to the way that it should take, positive to the right: past dangers, into boxes and over pads, else away from the edges.</summary>
    public float WayToTake()
    {
        float own = Movement.RibbonOffset;
        m_dangers.Look(racer, Sight);
        IsFree = m_dangers.LeaveRoomAt(own, Clearance);
        float wanted = PlaceToBe(own);
        return (m_dangers.LeaveRoomAt(wanted, Clearance) ? wanted : PlaceBetweenDangers(own)) - own;
    }

    private float PlaceToBe(float own)
    {
        if (heedsEvents && (Beside(TrackObjectTypes.SpeedRing) ?? Beside(TrackObjectTypes.Collectable)) is { } wanted)
        {
            return wanted;
        }
        if (racer.Params.GetPowerupType() == 0 && Beside(TrackObjectTypes.PowerUp) is { } box)
        {
            return box;
        }
        if (Beside(TrackObjectTypes.BoostPad) is { } pad && Math.Abs(pad - own) < WorthForPad)
        {
            return pad;
        }
        if (FindSlipstream() is { } slipstream)
        {
            return slipstream;
        }
        return (HasLane(Direction.Left) ? 0 : LaneSeperation) - (HasLane(Direction.Right) ? 0 : LaneSeperation);
    }

    /// <summary>How far beside the middle of the racer's lane the leader has driven there, or null.</summary>
    private float? FindSlipstream()
    {
        if (m_slipstream is null)
        {
            return null;
        }
        (Vector3 point, Quaternion road) = At(WayIntoSlipstream);
        for (int i = 1; i < m_slipstream.Pieces.Count; i++)
        {
            Vector3 from = m_slipstream.Pieces[i - 1].Position - point, to = m_slipstream.Pieces[i].Position - point;
            (float behind, float ahead) = (Vector3.Dot(from, Forward(road)), Vector3.Dot(to, Forward(road)));
            if (behind <= 0 && ahead > 0)
            {
                return Vector3.Dot(Vector3.Lerp(from, to, behind / (behind - ahead)), Vector3.Transform(Vector3.UnitX, road));
            }
        }
        return null;
    }

    /// <summary>The nearest lane in which nothing will stand when the racer is there.</summary>
    private float PlaceBetweenDangers(float own)
    {
        float best = own;
        float nearest = float.MaxValue;
        foreach (Direction side in (ReadOnlySpan<Direction>)[Direction.Left, Direction.Right])
        {
            float place = 0;
            for (RuntimeTrackPiece? lane = Movement.CurrentTrackPiece; lane is not null; lane = lane.GetLaneChangePiece(side, Movement.SplineDistance))
            {
                if (Math.Abs(place - own) < nearest && m_dangers.LeaveRoomAt(place, Clearance))
                {
                    (best, nearest) = (place, Math.Abs(place - own));
                }
                place += side == Direction.Left ? -LaneSeperation : LaneSeperation;
            }
        }
        return best;
    }

    /// <summary>How far beside the middle of the racer's lane the nearest thing of a kind stands, or null.</summary>
    private float? Beside(TrackObjectTypes type) =>
        RaceWorldInformation.Instance!.GetNearbyTrackObject(type, Movement.CurrentTrackPiece!, Movement.SplineDistance, 2) is { } thing
            && Vector3.Distance(thing.Position, racer.CurrentPosition) < Sight ? DangersAhead.PlaceOf(thing, Movement.CurrentTrackPiece!) : null;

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
