/*
 * Cuts a path into stretches of neighbouring knots of one type and draws each stretch as a line of
 * its own, named and coloured by that type.
 */
using System.Numerics;
using Corvane.Race.Track;
using Engine;

namespace Pictures;

/// <summary>Draws a path in the colours of what lies under it.</summary>
internal static class PathLines
{
    private const float AboveRoad = 0.2f;

    public static void Show(LightWeightSegmentedPath path, Transform parent)
    {
        // The inner loop sets next and takes at least the knot itself, so this loop moves on each
        // time. The last knot is left out: five knots of types A, A, B, B, B give the stretches 0
        // to 1 and 2 to 3.
        for (int knot = 0, next; knot < path.KnotCount - 1; knot = next)
        {
            KnotTrackType type = path.GetKnotType(knot);
            List<Vector3> points = [];
            for (next = knot; next < path.KnotCount - 1 && path.GetKnotType(next) == type; next++)
            {
                // Lifted along the knot's own up direction, so the line stays off the road where
                // that is tilted.
                Vector3 above = path.GetKnotTransform(next).Up * AboveRoad;
                points.AddRange(path.Knots[next].SegmentPoints.Select(point => point.Position + above));
            }
            LineRenderer line = new SceneObject(type.ToString(), parent).AddComponent<LineRenderer>();
            (line.Width, line.Colour) = (0.15f, ColourOf(type));
            line.SetPoints(points);
            line.Transform.Position = points[0];                            // seen as long as that place is near
        }
    }

    private static Colour ColourOf(KnotTrackType type) => Colour.Parse(type switch
    {
        KnotTrackType.Track => "#FFFFFF",
        KnotTrackType.ConveyorFast => "#00FF00",
        KnotTrackType.ConveyorSlow => "#00FFFF",
        KnotTrackType.Spring => "#FFEB04",
        _ => "#FF0000",
    });
}
