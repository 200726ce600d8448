namespace Corvane.Race.Track;

/// <summary>What every kind of spline answers. Of a segment t is the curve's own parameter, the ratio the share of its length; both run from 0 to 1.</summary>
public interface BaseSpline
{
    int KnotCount { get; }

    float TotalLength { get; }

    float TotalLengthInverse { get; }

    LightweightTransform GetKnotTransform(int index);

    LightweightTransform GetHeadKnotTransform() => GetKnotTransform(0);

    LightweightTransform GetBackKnotTransform() => GetKnotTransform(KnotCount - 1);

    KnotTrackType GetKnotType(int index);

    SplinePosition FindNearestPointOnSpline(Vector3 position);

    /// <summary>Where the plane through a place, across a direction, first cuts the spline.</summary>
    SplinePosition FindAdjacentPointOnSpline(Vector3 position, Vector3 forward);

    SplinePosition GetPositionOnSplineWithDistance(float distance);

    float GetLinearRatioFromTValue(int knotIndex, float t);

    float GetTValueFromLinearRatio(int knotIndex, float segmentRatio);

    float GetKnotLength(int knotIndex);

    float GetKnotInverseLength(int knotIndex);

    /// <summary>Follows the scene object on which the spline lies. What was baked lies still.</summary>
    void RecalulatePositions() => throw new NotSupportedException("A baked path cannot be moved");

    void GetTransformFromTValue(out Vector3 position, out Vector3 tangent, int knot, float t);

    void GetTransformFromTValue(out Vector3 position, out Quaternion rotation, int knot, float t);

    void GetTransformFromTValue(out Vector3 position, int knot, float t);

    void GetTransformFromLinearRatio(out Vector3 position, out Vector3 tangent, int knot, float ratio) =>
        GetTransformFromTValue(out position, out tangent, knot, GetTValueFromLinearRatio(knot, ratio));

    void GetTransformFromLinearRatio(out Vector3 position, out Quaternion rotation, int knot, float ratio) =>
        GetTransformFromTValue(out position, out rotation, knot, GetTValueFromLinearRatio(knot, ratio));

    void GetTransformFromLinearRatio(out Vector3 position, int knot, float ratio) =>
        GetTransformFromTValue(out position, knot, GetTValueFromLinearRatio(knot, ratio));
}
