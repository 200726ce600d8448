using Corvane.Race.Track;
using Quillon;

namespace Corvane.Tests;

public class SplineTests
{
    private static readonly Vector3[] s_places = [new(0, 0, 0), new(0, 1, 40), new(30, 3, 70), new(70, 2, 70), new(110, 0, 60)];

    public static TheoryData<LightWeightSpline.SplineType> Types => [LightWeightSpline.SplineType.Bezier, LightWeightSpline.SplineType.CatmullRom];

    /// <summary>Bakes a curve, and compares the path with it all along.</summary>
    [Theory]
    [MemberData(nameof(Types))]
    public void A_baked_path_follows_its_curve(LightWeightSpline.SplineType type)
    {
        LightWeightSpline curve = Curve(type);
        var path = new LightWeightSegmentedPath();
        path.PopulateFromOtherSpline(curve, new AdditionalData(null, null));
        Assert.Equal(curve.TotalLength, path.TotalLength, 0.5f);
        for (float distance = 0; distance < curve.TotalLength; distance += 3)
        {
            SplinePosition on = curve.GetPositionOnSplineWithDistance(distance), baked = path.FindNearestPointOnSpline(on.m_position);
            Assert.InRange(Vector3.Distance(on.m_position, baked.m_position), 0, 0.15f);
            Assert.InRange(baked.m_splineDistance - distance, -0.6f, 0.6f);
            Assert.Equal(distance, on.m_splineDistance, 0.05f);
        }
        SplinePosition cut = path.GetPositionOnSplineWithDistance(55);
        (int knots, float length) = (path.KnotCount, path.TotalLength);
        path.InsertKnot(cut, KnotTrackType.Jump);
        Assert.Equal((knots + 1, KnotTrackType.Jump), (path.KnotCount, path.GetKnotType(cut.m_knotIndex + 1)));
        Assert.Equal(length, path.TotalLength, 0.01f);
    }

    /// <summary>The curve through scene objects runs as the one through the same places that was laid once, until one of them is moved.</summary>
    [Theory]
    [MemberData(nameof(Types))]
    public void A_curve_follows_its_knots(LightWeightSpline.SplineType type)
    {
        LightWeightSpline laid = Curve(type);
        Spline curve = new SceneObject("way").AddComponent<Spline>();
        curve.Type = type;
        foreach (LightWeightSpline.LightWeightKnot place in laid.Knots)
        {
            Knot knot = new SceneObject("knot", curve.Transform).AddComponent<Knot>();
            knot.Transform.SetPositionAndRotation(place.Transform.Location, place.Transform.Orientation);
            (knot.ControlPointPrev, knot.ControlPointNext) = (place.ControlPointPrev, place.ControlPointNext);
        }
        Assert.Equal(laid.TotalLength, curve.TotalLength, 0.01f);
        for (float distance = 0; distance < laid.TotalLength; distance += 7)
        {
            Assert.InRange(Vector3.Distance(laid.GetPositionOnSplineWithDistance(distance).m_position, curve.GetPositionOnSplineWithDistance(distance).m_position), 0, 0.01f);
        }
        var tracker = new Tracker(curve.GetPositionOnSplineWithDistance(5));
        curve.Transform.Position = new Vector3(0, 100, 0);
        curve.Knots[1].Transform.Position += new Vector3(-20, 0, 0);
        tracker.AdvanceDistanceAlongSpline(curve.GetKnotLength(0) - 5, null);
        Assert.InRange(Vector3.Distance(curve.Knots[1].Transform.Position, tracker.SplinePosition.m_position), 0, 0.05f);
    }

    [Theory]
    [MemberData(nameof(Types))]
    public void The_way_back_runs_over_the_same_points(LightWeightSpline.SplineType type)
    {
        LightWeightSpline curve = Curve(type), back = Curve(type);
        back.Invert();
        for (float distance = 1; distance < curve.TotalLength; distance += 7)
        {
            Assert.InRange(Vector3.Distance(curve.GetPositionOnSplineWithDistance(distance).m_position, back.GetPositionOnSplineWithDistance(curve.TotalLength - distance).m_position), 0, 0.1f);
        }
    }

    [Theory]
    [InlineData(15, 1, 5, 15)]
    [InlineData(-4, 0, 6, 6)]
    [InlineData(500, 2, 10, 30)]
    [InlineData(-500, 0, 0, 0)]
    public void A_tracker_crosses_knots_and_stops_at_the_ends(float distance, int knot, float onSegment, float onSpline)
    {
        LightWeightKnot[] knots = [.. Enumerable.Range(0, 4).Select(i => new LightWeightKnot(new LightweightTransform(new Vector3(0, 0, i * 10), Quaternion.Identity), KnotTrackType.Track,
            i < 3 ? LightWeightSegmentedPath.PiecesBetween([new(0, 0, i * 10), new(0, 0, (i + 1) * 10)]) : []))];
        var path = new LightWeightSegmentedPath(knots);
        float start = distance > 0 ? 0 : 10;
        var tracker = new Tracker(path.GetPositionOnSplineWithDistance(start));
        SplinePosition ahead = tracker.CalculateDeltaFromCurrentPosition(distance);
        Assert.Equal(start, tracker.SplineDistance);
        tracker.IsReverse = distance < 0;
        tracker.AdvanceDistanceAlongSpline(Math.Abs(distance), null);
        Assert.Equal((knot, onSegment, onSpline), (tracker.KnotIndex, tracker.SegmentDistance, tracker.SplineDistance));
        Assert.Equal(new Vector3(0, 0, onSpline), tracker.SplinePosition.m_position);
        Assert.Equal(tracker.SplinePosition, ahead);
    }

    /// <summary>A runner on the real track: forward and back again over many pieces ends where it began.</summary>
    [Fact]
    public void A_lane_runner_crosses_pieces_both_ways()
    {
        using var race = new RaceRunner();
        race.Start();
        Assert.True(race.RunUntil(() => TracksLoader.Instance.OrNull()?.CurrentTrack.OrNull() is not null, 10));
        race.Frames(2);
        RuntimeTrackPiece piece = TracksLoader.Instance!.CurrentTrack!.GetTrackPieceFromID(7)!;
        (LaneRunnerNew runner, LaneRunnerNew start) = (LaneRunnerNew.CreateLaneRunner(piece, 20f), LaneRunnerNew.CreateLaneRunner(piece, 20f));
        runner.AdvanceDistanceAlongSpline(150);
        Assert.NotSame(piece, runner.Piece);
        Assert.True(runner.DistanceToLaneRunner(start, 5, out float ahead));
        Assert.Equal(150, ahead, 0.1f);
        runner.AdvanceDistanceAlongSpline(-150);
        Assert.Same(piece, runner.Piece);
        Assert.InRange(Vector3.Distance(start.Position, runner.Position), 0, 0.05f);
    }

    /// <summary>A path that is baked towards another curve ends exactly where, and as, that one begins.</summary>
    [Theory]
    [MemberData(nameof(Types))]
    public void A_baked_path_runs_into_the_next_curve(LightWeightSpline.SplineType type)
    {
        LightWeightSpline curve = Curve(type), next = Curve(type, new Vector3(112, 0.5f, 57));
        var path = new LightWeightSegmentedPath();
        path.PopulateFromOtherSpline(curve, new AdditionalData(null, next));
        next.GetTransformFromTValue(out Vector3 start, out Vector3 forward, 0, 0);
        LightweightTransform end = path.GetKnotTransform(path.KnotCount - 1);
        Assert.InRange(Vector3.Distance(start, end.Location), 0, 0.001f);
        Assert.InRange(Vector3.Dot(forward, end.Forwards), 0.999f, 1.001f);
        Assert.InRange(Vector3.Distance(start, path.GetPositionOnSplineWithDistance(path.TotalLength).m_position), 0, 0.001f);
    }

    [Fact]
    public void Places_on_a_path_of_an_object_name_the_object_and_the_knot_that_begins_there()
    {
        LightWeightSegmentedPathComponent path = new SceneObject("path").AddComponent<LightWeightSegmentedPathComponent>();
        path.CreateDirectPath(default, new Vector3(0, 0, 10));
        SplinePosition middle = path.FindAdjacentPointOnSpline(new Vector3(3, 0, 4), Vector3.UnitZ), end = path.FindAdjacentPointOnSpline(new Vector3(3, 0, 10), Vector3.UnitZ);
        Assert.Equal((0, 0.4f, 4f), (middle.m_knotIndex, middle.m_t, middle.m_splineDistance));
        Assert.Equal((1, 0f, 10f), (end.m_knotIndex, end.m_t, end.m_splineDistance));
        Assert.Same(path, middle.m_spline);
    }

    [Fact]
    public void Both_halves_of_a_curve_run_as_the_whole_and_stay_in_its_box()
    {
        var whole = new SplineControlsPoints(new(0, 0, 0), new(30, 0.5f, 10), new(-20, 1, 30), new(10, 2, 50));
        (SplineControlsPoints first, SplineControlsPoints second) = (default, default);
        Bezier.SplitSpline(ref first, ref second, whole, 0.4f);
        Assert.Equal(Bezier.CalculateLength(whole), Bezier.CalculateLength(first) + Bezier.CalculateLength(second), 0.02f);
        Bezier.CalculateBoundsAxisAligned(out Vector3 low, out Vector3 high, 10, whole);
        for (float t = 0; t <= 1; t += 0.05f)
        {
            Vector3 point = Bezier.PointAlongSpline(t, whole);
            Assert.InRange(Vector3.Distance(point, t < 0.4f ? Bezier.PointAlongSpline(t / 0.4f, first) : Bezier.PointAlongSpline((t - 0.4f) / 0.6f, second)), 0, 0.001f);
            Assert.Equal(point, Vector3.Clamp(point, low - new Vector3(0.01f), high + new Vector3(0.01f)));
            Assert.Equal(t, Bezier.FindNearestPointOnSpline(point, whole), 0.01f);
        }
    }

    private static LightWeightSpline Curve(LightWeightSpline.SplineType type, Vector3 start = default)
    {
        LightWeightSpline curve = new SceneObject("curve").AddComponent<LightWeightSpline>();
        curve.Transform.Position = start;
        curve.Lay(type, [.. s_places.Select((place, i) =>
        {
            float way = (s_places[Math.Min(i + 1, s_places.Length - 1)] - s_places[Math.Max(i - 1, 0)]).Length() / 6;
            Quaternion rotation = Maths.LookRotation(s_places[Math.Min(i + 1, s_places.Length - 1)] - s_places[Math.Max(i - 1, 0)]);
            var knot = new LightWeightSpline.LightWeightKnot();
            knot.Initialise(Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(place), KnotTrackType.Track, 0, new Vector3(0, 0, -way), new Vector3(0, 0, way), []);
            return knot;
        })]);
        return curve;
    }
}
