namespace Corvane.Race.Track;

/// <summary>A knot of a spline.</summary>
public readonly record struct KnotReference(BaseSpline m_spline, int m_index)
{
    public KnotTrackType GetKnotType() => m_spline.GetKnotType(m_index);
}
