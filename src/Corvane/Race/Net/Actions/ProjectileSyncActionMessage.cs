using Corvane.Race.Track;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>Where a racer's projectile is now.</summary>
public sealed class ProjectileSyncActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.PowerupProjectileSync, "ProjectileSync", playerIndex, canSend)
{
    public int NetworkID { get; private set; }

    public int TrackPieceId { get; private set; }

    public float SplineDistance { get; private set; }

    public float RibbonOffset { get; private set; }

    public Quaternion Rotation { get; private set; }

    public float Velocity { get; private set; }

    public void Send(int networkID, TrackObjectLocation location, float velocity)
    {
        if (Outgoing is { IntParams: { } ints, FloatParams: { } floats })
        {
            ints[Layout.SendInt.ArgNetworkID] = networkID;
            ints[Layout.SendInt.ArgTrackPieceId] = location.TrackPieceID;
            floats[Layout.SendFloat.ArgSplineDistance] = location.SplineDistance;
            floats[Layout.SendFloat.ArgRibbonOffset] = location.RibbonOffset;
            floats[Layout.SendFloat.ArgAngle] = TrackHeading.Of(location.Rotation, location.TrackPieceID, location.SplineDistance);
            floats[Layout.SendFloat.ArgVelocity] = velocity;
            SendMessage(Now);
        }
    }

    protected override void Read(PlayerAction action)
    {
        (int[] ints, float[] floats) = (action.IntParams!, action.FloatParams!);
        (NetworkID, TrackPieceId) = (ints[Layout.ResultInt.ArgNetworkID], ints[Layout.ResultInt.ArgTrackPieceId]);
        (SplineDistance, RibbonOffset) = (floats[Layout.ResultFloat.ArgSplineDistance], floats[Layout.ResultFloat.ArgRibbonOffset]);
        Velocity = floats[Layout.ResultFloat.ArgVelocity];
        Rotation = TrackHeading.ToWorld(floats[Layout.ResultFloat.ArgAngle], TrackPieceId, SplineDistance, RibbonOffset, out _);
    }
}
