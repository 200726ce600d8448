namespace Corvane.Race.Track;

/// <summary>A knot of a segmented path with the straight pieces that lead to the next one.</summary>
public sealed class LightWeightKnot(LightweightTransform transform, KnotTrackType type, SegmentPoint[] segmentPoints)
{
    /// <summary>Forward along the path, up as the road's.</summary>
    public LightweightTransform Transform { get; private set; } = transform;

    public KnotTrackType Type { get; private set; } = type;

    /// <summary>The starts of the pieces, and the end of the last one. The last knot of a path has none.</summary>
    public SegmentPoint[] SegmentPoints { get; } = segmentPoints;

    public float Length { get; } = segmentPoints.Sum(point => point.Length);

    public float LengthInverse => 1 / Length;

    public void ModifyType(KnotTrackType type) => Type = type;

    public void SetTransform(LightweightTransform transform) => Transform = transform;
}
