namespace Corvane.Race.Track;

/// <summary>What every kind of spline answers.</summary>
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

    /// <summary>The share of a segment's length that lies before a curve parameter.</summary>
    float GetLinearRatioFromTValue(int knotIndex, float t);

    float GetTValueFromLinearRatio(int knotIndex, float segmentRatio);

    float GetKnotLength(int knotIndex);

    float GetKnotInverseLength(int knotIndex);

    void GetTransformFromTValue(out Vector3 position, out Quaternion rotation, int knot, float t);

    void GetTransformFromTValue(out Vector3 position, int knot, float t);
}
