/*
 * Adds to BaseSpline the questions that take a curve's neighbours into account; those by linear
 * ratio turn a share of the segment's length into t and pass it on to GetTransformFromTValue, so
 * an implementer writes only the latter.
 */
namespace Corvane.Race.Track;

/// <summary>A curve from which segmented paths are baked.</summary>
public interface EditorSpline : BaseSpline
{
    void GetTransformFromTValue(out Vector3 position, out Vector3 tangent, int knot, float t, AdditionalData? data);

    void GetTransformFromTValue(out Vector3 position, out Quaternion rotation, int knot, float t, AdditionalData? data);

    void GetTransformFromTValue(out Vector3 position, int knot, float t, AdditionalData? data);

    /// <summary>
    /// Even steps in ratio give evenly spaced points, which even steps in t need not.
    /// </summary>
    void GetTransformFromLinearRatio(out Vector3 position, out Vector3 tangent, int knot, float ratio, AdditionalData? data) =>
        GetTransformFromTValue(out position, out tangent, knot, GetTValueFromLinearRatio(knot, ratio), data);

    void GetTransformFromLinearRatio(out Vector3 position, out Quaternion rotation, int knot, float ratio, AdditionalData? data) =>
        GetTransformFromTValue(out position, out rotation, knot, GetTValueFromLinearRatio(knot, ratio), data);

    void GetTransformFromLinearRatio(out Vector3 position, int knot, float ratio, AdditionalData? data) =>
        GetTransformFromTValue(out position, knot, GetTValueFromLinearRatio(knot, ratio), data);
}
