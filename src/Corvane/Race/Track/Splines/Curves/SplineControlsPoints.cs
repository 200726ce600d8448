namespace Corvane.Race.Track;

/// <summary>The four points that shape one cubic segment.</summary>
public struct SplineControlsPoints(Vector3 controlPt0, Vector3 controlPt1, Vector3 controlPt2, Vector3 controlPt3)
{
    public Vector3 controlPt0 = controlPt0;
    public Vector3 controlPt1 = controlPt1;
    public Vector3 controlPt2 = controlPt2;
    public Vector3 controlPt3 = controlPt3;

    /// <summary>Whether the coefficients below belong to the points. Who changes a point lowers it.</summary>
    public bool m_cacheSet;
    public Vector3 m_cacheVector1;
    public Vector3 m_cacheVector2;
    public Vector3 m_cacheVector3;
    public Vector3 m_cacheVector4;
}
