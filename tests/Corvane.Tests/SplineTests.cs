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
        LightWeightSegmentedPath path = SegmentedPathBaker.Bake(curve);
        Assert.Equal(curve.TotalLength, path.TotalLength, 0.5f);
        for (float distance = 0; distance < curve.TotalLength; distance += 3)
        {
            SplinePosition on = curve.GetPositionOnSplineWithDistance(distance), baked = path.FindNearestPointOnSpline(on.m_position);
            Assert.InRange(Vector3.Distance(on.m_position, baked.m_position), 0, 0.15f);
            Assert.InRange(baked.m_splineDistance - distance, -0.6f, 0.6f);
            Assert.Equal(distance, on.m_splineDistance, 0.05f);
        }
        SplinePosition cut = path.GetPositionOnSplineWithDistance(55);
        LightWeightSegmentedPath two = SegmentedPathBaker.InsertKnot(path, cut, KnotTrackType.Jump);
        Assert.Equal((path.KnotCount + 1, KnotTrackType.Jump), (two.KnotCount, two.GetKnotType(cut.m_knotIndex + 1)));
        Assert.Equal(path.TotalLength, two.TotalLength, 0.01f);
    }

    [Theory]
    [MemberData(nameof(Types))]
    public void The_way_back_runs_over_the_same_points(LightWeightSpline.SplineType type)
    {
        LightWeightSpline curve = Curve(type), back = curve.Invert();
        for (float distance = 1; distance < curve.TotalLength; distance += 7)
        {
            Assert.InRange(Vector3.Distance(curve.GetPositionOnSplineWithDistance(distance).m_position, back.GetPositionOnSplineWithDistance(curve.TotalLength - distance).m_position), 0, 0.1f);
        }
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
        (LaneRunnerNew runner, LaneRunnerNew start) = (new(piece, 20), new(piece, 20));
        runner.Advance(150);
        Assert.NotSame(piece, runner.Piece);
        Assert.True(runner.DistanceToLaneRunner(start, 5, out float ahead));
        Assert.Equal(150, ahead, 0.1f);
        runner.Advance(-150);
        Assert.Same(piece, runner.Piece);
        Assert.InRange(Vector3.Distance(start.Position, runner.Position), 0, 0.05f);
    }

    private static LightWeightSpline Curve(LightWeightSpline.SplineType type) => new(type, s_places.Select((place, i) =>
    {
        Vector3 way = (s_places[Math.Min(i + 1, s_places.Length - 1)] - s_places[Math.Max(i - 1, 0)]) / 6;
        return new LightWeightSpline.Knot(new LightweightTransform(place, Maths.LookRotation(way)), KnotTrackType.Track, way, -way);
    }));
}
