using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Carries a thing through the land on a smooth way of its own, for ever.</summary>
public sealed class Traveller : Component
{
    private readonly Tracker m_tracker = new();
    private Tracker.OnSplineEnd m_onEnd = null!;
    private float m_speed;

    /// <summary>Lets what a course sends on a ride begin somewhere on its way.</summary>
    public static void Send(Ride ride, Vector3[] stops, Transform parent)
    {
        Traveller traveller = Instantiate(Engine.Resources.Load<SceneObject>("traveller")!, parent).GetComponent<Traveller>()!;
        traveller.SceneObject.Name = ride.Model;
        traveller.GetComponent<ModelView>()!.Show(ride.Model);
        traveller.m_speed = ride.Speed;
        traveller.m_onEnd = ride.Returns ? TurnBack : GoRound;
        traveller.LayWay(stops, isClosed: !ride.Returns);
        traveller.Transform.LocalScale = new Vector3(ride.Scale);
    }

    protected override void Update()
    {
        m_tracker.AdvanceDistanceAlongSpline(m_speed * Time.Delta, m_onEnd);
        m_tracker.GetTransform(out Vector3 place, out Quaternion along);
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, along);
        Transform.SetPositionAndRotation(place, Maths.LookRotation(ahead with { Y = 0 }));
    }

    /// <summary>There and back it keeps facing the same way.</summary>
    private static (BaseSpline, float)? TurnBack(Tracker tracker)
    {
        tracker.IsReverse = !tracker.IsReverse;
        return null;
    }

    private static (BaseSpline, float)? GoRound(Tracker tracker) => (tracker.SplinePosition.m_spline!, 0);

    private void LayWay(Vector3[] stops, bool isClosed)
    {
        LightWeightSegmentedPathComponent way = GetComponent<LightWeightSegmentedPathComponent>()!;
        if (stops.Length == 2)
        {
            way.CreateDirectPath(stops[0], stops[1]);
        }
        else
        {
            LightWeightSpline curve = new SceneObject("curve", Transform).AddComponent<LightWeightSpline>();
            curve.Lay(LightWeightSpline.SplineType.CatmullRom, [.. (isClosed ? stops.Append(stops[0]) : stops).Select(KnotAt)]);
            way.PopulateFromOtherSpline(curve, isClosed ? new AdditionalData(curve, curve) : new AdditionalData(null, null));
            Destroy(curve.SceneObject);
        }
        m_tracker.Reset(way.GetPositionOnSplineWithDistance(0));
    }

    private static LightWeightSpline.LightWeightKnot KnotAt(Vector3 place)
    {
        var knot = new LightWeightSpline.LightWeightKnot();
        knot.Initialise(Matrix4x4.CreateTranslation(place), KnotTrackType.Track, 0, default, default, []);
        return knot;
    }
}
