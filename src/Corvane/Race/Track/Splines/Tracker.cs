namespace Corvane.Race.Track;

/// <summary>Holds a place on a spline and moves it by distances, on to the next spline where one ends.</summary>
public class Tracker
{
    protected SplinePosition m_position;

    /// <summary>Whether the tracker travels towards the start.</summary>
    public bool IsReverse { get; set; }

    public SplinePosition SplinePosition => m_position;

    public int KnotIndex => m_position.m_knotIndex;

    public float SplineDistance => m_position.m_splineDistance;

    public void Reset(in SplinePosition position) => (m_position, IsReverse) = (position, false);

    /// <summary>Moves by a distance in the direction of travel. Without a further spline it stops at the end.</summary>
    public void AdvanceDistanceAlongSpline(float distance)
    {
        while (m_position.m_spline is { } spline)
        {
            float left = IsReverse ? m_position.m_splineDistance : spline.TotalLength - m_position.m_splineDistance;
            if (distance <= left)
            {
                m_position = On(spline, m_position.m_splineDistance + (IsReverse ? -distance : distance));
                return;
            }
            if (AdvanceToNextSpline(IsReverse, out float start) is not { } next)
            {
                m_position = On(spline, IsReverse ? 0 : spline.TotalLength);
                return;
            }
            distance -= left;
            m_position = On(next, IsReverse ? next.TotalLength : start);
        }
    }

    /// <summary>The place so far ahead, or behind for a negative distance; the tracker itself stays.</summary>
    public SplinePosition CalculateDeltaFromCurrentPosition(float distance)
    {
        (SplinePosition here, bool wasReverse) = (m_position, IsReverse);
        IsReverse = distance < 0;
        AdvanceDistanceAlongSpline(Math.Abs(distance));
        SplinePosition there = m_position;
        (m_position, IsReverse) = (here, wasReverse);
        OnReturned();
        return there;
    }

    /// <summary>The spline to go on with and the distance on it at which to begin, or null.</summary>
    protected virtual BaseSpline? AdvanceToNextSpline(bool reverse, out float connectingDistance)
    {
        connectingDistance = 0;
        return null;
    }

    /// <summary>Comes when the tracker is back where it was before it looked ahead.</summary>
    protected virtual void OnReturned()
    {
    }

    /// <summary>Past the end a spline may answer with nothing: then its last point serves.</summary>
    private static SplinePosition On(BaseSpline spline, float distance)
    {
        SplinePosition found = spline.GetPositionOnSplineWithDistance(distance);
        return found.m_valid ? found : spline.GetPositionOnSplineWithDistance(spline.TotalLength - TrackConstants.SplineLengthTolerance);
    }
}
