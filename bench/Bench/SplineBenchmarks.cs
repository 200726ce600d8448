using System.Numerics;
using BenchmarkDotNet.Attributes;
using Corvane.Race.Track;

namespace Bench;

/// <summary>The closest-point search, which every racer runs several times a frame: near the place of the last frame, and over a whole piece.</summary>
public class SplineBenchmarks
{
    private LightWeightSegmentedPath m_path = null!;
    private SplinePosition m_last;
    private Vector3 m_position;

    [GlobalSetup]
    public void Setup()
    {
        m_path = CoursePieces.Build(new Course(Path.Combine(Engine.Paths.Shipped, "tracks", "dunmere.xml")))[27].Spline;
        m_last = m_path.GetPositionOnSplineWithDistance(30);
        m_position = m_path.GetPositionOnSplineWithDistance(31).m_position + new Vector3(1, 0.2f, 0);
    }

    [Benchmark]
    public SplinePosition NearTheLastPlace() => m_path.FindNearestPointOnSpline(m_position, null, out _, m_last.m_knotIndex);

    [Benchmark]
    public SplinePosition OnTheWholePiece() => m_path.FindNearestPointOnSpline(m_position);
}
