/*
 * Moves things along a path at a steady speed. Send lays the path, spreads the travellers over it
 * and gives each its speed, its tracker's position and its way of handling the end; Update relies
 * on all three and moves the tracker on each frame. The end handler either reverses the tracker or
 * puts it back at the start.
 */
using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Carries a thing through the land on a smooth way, for ever.</summary>
public sealed class Traveller : Component
{
    private readonly Tracker m_tracker = new();
    private Tracker.OnSplineEnd m_onEnd = null!;
    private float m_speed;

    /// <summary>Lets what a course sends on a ride set out, and gives the way on which it travels.</summary>
    public static BaseSpline Send(Ride ride, Vector3[] stops, Transform parent)
    {
        // Only a ride that neither returns nor repeats at a spacing closes into a ring; a belt
        // stays open.
        LightWeightSegmentedPathComponent way = LayWay(stops, isClosed: !ride.Returns && ride.Every == 0, new SceneObject("way", parent));
        // On a way of 100 metres, a spacing of 30 gives three travellers, at 0, 33.3 and 66.7
        // metres. A way shorter than the spacing still gets one.
        int count = ride.Every > 0 ? Math.Max(1, (int)(way.TotalLength / ride.Every)) : 1;
        for (int i = 0; i < count; i++)
        {
            Traveller traveller = Instantiate(Engine.Resources.Load<SceneObject>("traveller")!, parent).GetComponent<Traveller>()!;
            (traveller.SceneObject.Name, traveller.Transform.LocalScale) = (ride.Model, new Vector3(ride.Scale));
            traveller.GetComponent<ModelView>()!.Show(ride.Model);
            (traveller.m_speed, traveller.m_onEnd) = (ride.Speed, ride.Returns ? TurnBack : BeginAgain);
            traveller.m_tracker.Reset(way.GetPositionOnSplineWithDistance(way.TotalLength * i / count));
        }
        return way;
    }

    protected override void Update()
    {
        m_tracker.AdvanceDistanceAlongSpline(m_speed * Time.Delta, m_onEnd);
        m_tracker.GetTransform(out Vector3 place, out Quaternion along);
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, along);
        // The height is taken out of the direction, so the thing stays level on a climb.
        Transform.SetPositionAndRotation(place, Maths.LookRotation(ahead with { Y = 0 }));
    }

    /// <summary>There and back it keeps facing the same way.</summary>
    private static (BaseSpline, float)? TurnBack(Tracker tracker)
    {
        tracker.IsReverse = !tracker.IsReverse;
        return null;
    }

    /// <summary>
    /// On a ring the start is where the round ended; on a belt the thing jumps from the far end to
    /// the near one.
    /// </summary>
    private static (BaseSpline, float)? BeginAgain(Tracker tracker) => (tracker.SplinePosition.m_spline!, 0);

    private static LightWeightSegmentedPathComponent LayWay(Vector3[] stops, bool isClosed, SceneObject holder)
    {
        LightWeightSegmentedPathComponent way = holder.AddComponent<LightWeightSegmentedPathComponent>();
        if (stops.Length == 2)
        {
            way.CreateDirectPath(stops[0], stops[1]);
            return way;
        }
        LightWeightSpline curve = holder.AddComponent<LightWeightSpline>();
        // A ring repeats its first stop as the last knot, so three stops give four knots.
        curve.Lay(LightWeightSpline.SplineType.CatmullRom, [.. (isClosed ? stops.Append(stops[0]) : stops).Select(KnotAt)]);
        way.PopulateFromOtherSpline(curve, isClosed ? new AdditionalData(curve, curve) : new AdditionalData(null, null));
        // The curve is only the source from which the path is filled, so it can go once that is
        // done.
        Destroy(curve);
        return way;
    }

    private static LightWeightSpline.LightWeightKnot KnotAt(Vector3 place)
    {
        var knot = new LightWeightSpline.LightWeightKnot();
        knot.Initialise(Matrix4x4.CreateTranslation(place), KnotTrackType.Track, 0, default, default, []);
        return knot;
    }
}
