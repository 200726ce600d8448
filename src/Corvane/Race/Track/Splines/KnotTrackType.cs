namespace Corvane.Race.Track;

/// <summary>What lies under a knot's segment. <see cref="None"/> is no part of the road.</summary>
public enum KnotTrackType { Track, Gap, ConveyorFast, ConveyorSlow, Spring, Jump, None = 255 }

/// <summary>What can be asked of a knot's type.</summary>
public static class KnotTrackTypeExtensions
{
    /// <summary>Whether racers and projectiles can follow the segment.</summary>
    public static bool CanBeTracked(this KnotTrackType type) => type != KnotTrackType.None;
}

/// <summary>A knot of a spline.</summary>
public readonly record struct KnotReference(BaseSpline m_spline, int m_index)
{
    public KnotTrackType GetKnotType() => m_spline.GetKnotType(m_index);
}
