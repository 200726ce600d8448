namespace Corvane.Race.Track;

/// <summary>What every kind of spline answers.</summary>
public interface BaseSpline
{
    int KnotCount { get; }

    float TotalLength { get; }

    float TotalLengthInverse { get; }

    LightweightTransform GetKnotTransform(int index);

    KnotTrackType GetKnotType(int index);

    SplinePosition FindNearestPointOnSpline(Vector3 position);

    SplinePosition GetPositionOnSplineWithDistance(float distance);

    float GetTValueFromLinearRatio(int knotIndex, float segmentRatio);

    float GetKnotLength(int knotIndex);

    float GetKnotInverseLength(int knotIndex);

    void GetTransformFromTValue(out Vector3 position, out Quaternion rotation, int knot, float t);

    void GetTransformFromTValue(out Vector3 position, int knot, float t);
}
