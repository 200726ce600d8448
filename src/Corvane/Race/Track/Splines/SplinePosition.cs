namespace Corvane.Race.Track;

/// <summary>A place on a spline. An empty one is not valid.</summary>
public struct SplinePosition
{
    public bool m_valid;
    public Vector3 m_position;

    /// <summary>From the spline to a place beside it.</summary>
    public Vector3 m_offset;
    public BaseSpline? m_spline;

    /// <summary>The knot that starts the segment.</summary>
    public int m_knotIndex;

    /// <summary>The curve parameter within the segment, from 0 to 1.</summary>
    public float m_t;
    public float m_segmentRatio;
    public float m_segmentDistance;

    /// <summary>Metres from the start of the spline.</summary>
    public float m_splineDistance;
    public float m_splineRatio;

    /// <summary>Position and rotation of the spline here; an empty place leaves both as they are.</summary>
    public readonly void GetTransform(ref Vector3 position, ref Quaternion rotation)
    {
        if (m_valid)
        {
            m_spline!.GetTransformFromTValue(out position, out rotation, m_knotIndex, m_t);
        }
    }
}
