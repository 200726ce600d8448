using Corvane.Race.Track;

namespace Corvane.Race.Net;

/// <summary>Directions as they travel: degrees away from the road, turned about the road's own up.</summary>
internal static class TrackHeading
{
    /// <summary>How far something at a place on a track piece is turned away from it.</summary>
    public static float Of(Quaternion rotation, int pieceIndex, float splineDistance)
    {
        if (!TryGetFrame(pieceIndex, splineDistance, out _, out Quaternion frame))
        {
            return 0;
        }
        return Vector3.Transform(Vector3.UnitZ, frame).SignedVectorAngle(Vector3.Transform(Vector3.UnitZ, rotation), Vector3.Transform(Vector3.UnitY, frame));
    }

    /// <summary>The rotation and the place in the world; the origin when there is no such piece.</summary>
    public static Quaternion ToWorld(float heading, int pieceIndex, float splineDistance, float ribbonOffset, out Vector3 position)
    {
        if (!TryGetFrame(pieceIndex, splineDistance, out position, out Quaternion frame))
        {
            return Quaternion.Identity;
        }
        position += Vector3.Transform(Vector3.UnitX, frame) * ribbonOffset;
        return Maths.AngleAxis(heading, Vector3.Transform(Vector3.UnitY, frame)) * frame;
    }

    private static bool TryGetFrame(int pieceIndex, float splineDistance, out Vector3 position, out Quaternion rotation)
    {
        (position, rotation) = (Vector3.Zero, Quaternion.Identity);
        if (TracksLoader.Instance.OrNull()?.CurrentTrack.OrNull()?.GetTrackPieceFromID(pieceIndex) is not { } piece)
        {
            return false;
        }
        piece.Spline.GetPositionOnSplineWithDistance(splineDistance).GetTransform(ref position, ref rotation);
        return true;
    }
}
