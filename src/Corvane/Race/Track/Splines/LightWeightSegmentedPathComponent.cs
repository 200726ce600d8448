/*
 * Answers spline questions by handing them to one inner path, which holds the knots and does the
 * searching. Positions that come back get this component as their spline, so a Tracker that
 * advances from them calls here again and not the inner path. The inner path starts empty and must
 * be filled before places on it are asked for.
 */
namespace Corvane.Race.Track;

/// <summary>A baked path on a scene object. Places on it name the object, so that whoever follows them goes on asking it.</summary>
public sealed class LightWeightSegmentedPathComponent : Component, BaseSpline
{
    private LightWeightSegmentedPath m_segmentedPath = new();

    public int KnotCount => m_segmentedPath.KnotCount;

    public float TotalLength => m_segmentedPath.TotalLength;

    public float TotalLengthInverse => 1 / TotalLength;

    /// <summary>
    /// Swaps in an empty path, so knots laid or baked earlier are gone from this component.
    /// </summary>
    public void Initialize() => m_segmentedPath = new LightWeightSegmentedPath();

    public void CreateDirectPath(Vector3 from, Vector3 to) => m_segmentedPath.CreateDirectPath(from, to);

    /// <summary>Bakes a curve.</summary>
    public void PopulateFromOtherSpline(EditorSpline otherSpline, AdditionalData additionalData) => m_segmentedPath.PopulateFromOtherSpline(otherSpline, additionalData);

    public LightweightTransform GetKnotTransform(int index) => m_segmentedPath.GetKnotTransform(index);

    public KnotTrackType GetKnotType(int index) => m_segmentedPath.GetKnotType(index);

    /// <summary>
    /// With no road to find, the result still names this spline but m_valid stays false, so test
    /// that flag.
    /// </summary>
    public SplinePosition FindNearestPointOnSpline(Vector3 position) => m_segmentedPath.FindNearestPointOnSpline(position) with { m_spline = this };

    public SplinePosition FindAdjacentPointOnSpline(Vector3 position, Vector3 forward) => m_segmentedPath.FindAdjacentPointOnSpline(position, forward) with { m_spline = this };

    /// <summary>
    /// Gaps take up no distance here: after a 10 m gap, distance 5 lies 5 m into the following road
    /// segment.
    /// </summary>
    public SplinePosition GetPositionOnSplineWithDistance(float distance) => m_segmentedPath.GetPositionOnSplineWithDistance(distance) with { m_spline = this };

    /// <summary>
    /// Both stay equal because t grows evenly with length: 0.25 on a 40 m segment is 10 m in.
    /// </summary>
    public float GetLinearRatioFromTValue(int knotIndex, float t) => t;

    public float GetTValueFromLinearRatio(int knotIndex, float segmentRatio) => segmentRatio;

    public float GetKnotLength(int knotIndex) => m_segmentedPath.GetKnotLength(knotIndex);

    public float GetKnotInverseLength(int knotIndex) => 1 / GetKnotLength(knotIndex);

    public void GetTransformFromTValue(out Vector3 position, out Vector3 tangent, int knot, float t) => m_segmentedPath.GetTransformFromTValue(out position, out tangent, knot, t);

    public void GetTransformFromTValue(out Vector3 position, out Quaternion rotation, int knot, float t) => m_segmentedPath.GetTransformFromTValue(out position, out rotation, knot, t);

    public void GetTransformFromTValue(out Vector3 position, int knot, float t) => m_segmentedPath.GetTransformFromTValue(out position, knot, t);
}
