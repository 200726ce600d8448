namespace Corvane.Race.Track;

/// <summary>Holds a place on a spline and moves it by distances, on to the next spline where one ends.</summary>
public class Tracker
{
    /// <summary>Looks ahead for all trackers, each time for one call.</summary>
    private static readonly Tracker s_tempTracker = new();

    protected SplinePosition m_position;
    private readonly OnSplineEnd m_ownNextSpline;

    public Tracker() => m_ownNextSpline = static tracker => tracker.AdvanceToNextSpline(tracker.IsReverse, out float start) is { } next ? (next, start) : null;

    public Tracker(in SplinePosition position)
        : this() => Reset(position);

    /// <summary>Tells the spline on which a tracker goes on, and the distance at which it gets there, or null.</summary>
    public delegate (BaseSpline NextSpline, float Distance)? OnSplineEnd(Tracker tracker);

    /// <summary>Whether the tracker travels towards the start.</summary>
    public bool IsReverse { get; set; }

    public SplinePosition SplinePosition => m_position;

    public int KnotIndex => m_position.m_knotIndex;

    public float T => m_position.m_t;

    public float SegmentDistance => m_position.m_segmentDistance;

    public float SplineDistance => m_position.m_splineDistance;

    public float SplineRatio => m_position.m_splineRatio;

    /// <summary>The share of the segment that lies behind.</summary>
    public float CurrentPositionRatio => m_position.m_segmentRatio;

    public void Reset(in SplinePosition position)
    {
        m_position = position;
        m_position.m_segmentRatio = position.m_spline?.GetLinearRatioFromTValue(position.m_knotIndex, position.m_t) ?? 0;
        ResetParameters();
    }

    public void ResetParameters() => IsReverse = false;

    public void GetTransform(out Vector3 position, out Quaternion rotation) => m_position.m_spline!.GetTransformFromTValue(out position, out rotation, KnotIndex, T);

    /// <summary>Moves by a distance in the direction of travel. Without a further spline it stops at the end.</summary>
    public void AdvanceDistanceAlongSpline(float distanceTravelled, OnSplineEnd? splineChangeCallback)
    {
        while (m_position.m_spline is { } spline)
        {
            float way = IsReverse ? -distanceTravelled : distanceTravelled;
            m_position.m_segmentDistance += way;
            m_position.m_splineDistance += way;
            if (!HandleEndOfSplineSegmentNew(ref m_position))
            {
                break;
            }
            distanceTravelled = Math.Abs(m_position.m_segmentDistance);
            (m_position.m_segmentDistance, m_position.m_splineDistance) = IsReverse ? (0, 0) : (GetCurrentSplineSegmentLength(m_position), spline.TotalLength);
            Refresh(ref m_position);
            if (splineChangeCallback?.Invoke(this) is not { } next)
            {
                break;
            }
            HandleMoveToNextSpline(ref m_position, IsReverse, next.NextSpline, next.Distance);
        }
        Refresh(ref m_position);
    }

    /// <summary>The same, with the splines that the tracker itself knows.</summary>
    public void AdvanceDistanceAlongSpline_virtualFunctionCallback(float distanceTravelled) => AdvanceDistanceAlongSpline(distanceTravelled, m_ownNextSpline);

    /// <summary>The place so far ahead, or behind for a negative distance; the tracker itself stays.</summary>
    public virtual SplinePosition CalculateDeltaFromCurrentPosition(float distance)
    {
        s_tempTracker.Reset(m_position);
        s_tempTracker.IsReverse = distance < 0;
        s_tempTracker.AdvanceDistanceAlongSpline(Math.Abs(distance), null);
        return s_tempTracker.m_position;
    }

    /// <summary>Goes to the start of the next knot, or past the last one on to the next spline; tells whether it did the latter.</summary>
    public bool AdvanceToNextKnot(BaseSpline? nextSpline, float distance)
    {
        BaseSpline spline = m_position.m_spline!;
        bool isLast = KnotIndex >= spline.KnotCount - 2;
        if (!isLast)
        {
            m_position.m_splineDistance += spline.GetKnotLength(KnotIndex) - SegmentDistance;
            m_position.m_splineRatio = SplineDistance * spline.TotalLengthInverse;
            (m_position.m_knotIndex, m_position.m_segmentRatio, m_position.m_segmentDistance) = (KnotIndex + 1, 0, 0);
        }
        else if (nextSpline is not null)
        {
            m_position = nextSpline.GetPositionOnSplineWithDistance(distance);
            IsReverse = false;
        }
        m_position.m_t = 0;
        m_position.m_position = m_position.m_spline!.GetKnotTransform(KnotIndex).Location;
        return isLast && nextSpline is not null;
    }

    protected static float GetCurrentSplineSegmentLength(in SplinePosition position) => position.m_spline!.GetKnotLength(position.m_knotIndex);

    /// <summary>Finds the knot to which the distance has led; true when it leads past the spline's end, by the distance that is left then.</summary>
    protected static bool HandleEndOfSplineSegmentNew(ref SplinePosition position)
    {
        while (true)
        {
            float length = GetCurrentSplineSegmentLength(position);
            if (position.m_segmentDistance < 0)
            {
                if (position.m_knotIndex == 0)
                {
                    return true;
                }
                position.m_knotIndex--;
                position.m_segmentDistance += GetCurrentSplineSegmentLength(position);
            }
            else if (position.m_segmentDistance <= length)
            {
                return false;
            }
            else
            {
                position.m_segmentDistance -= length;
                if (position.m_knotIndex >= position.m_spline!.KnotCount - 2)
                {
                    return true;
                }
                position.m_knotIndex++;
            }
        }
    }

    /// <summary>Enters the next spline at a distance, or in reverse at its end.</summary>
    protected static void HandleMoveToNextSpline(ref SplinePosition position, bool reverse, BaseSpline nextSpline, float nextSplineConnectionDelta)
    {
        position.m_spline = nextSpline;
        if (reverse)
        {
            position.m_knotIndex = nextSpline.KnotCount - 2;
            (position.m_segmentDistance, position.m_splineDistance, position.m_splineRatio) = (GetCurrentSplineSegmentLength(position), nextSpline.TotalLength, 1);
            return;
        }
        SplinePosition start = nextSpline.GetPositionOnSplineWithDistance(nextSplineConnectionDelta);
        (position.m_knotIndex, position.m_segmentDistance, position.m_splineDistance, position.m_splineRatio) = (start.m_knotIndex, start.m_segmentDistance, start.m_splineDistance, start.m_splineRatio);
    }

    /// <summary>Brings everything else in line with the knot and the distances.</summary>
    protected static void Refresh(ref SplinePosition position)
    {
        if (position.m_spline is not { } spline)
        {
            return;
        }
        float length = GetCurrentSplineSegmentLength(position);
        position.m_splineRatio = position.m_splineDistance * spline.TotalLengthInverse;
        position.m_segmentRatio = length > 0 ? position.m_segmentDistance / length : 0;
        position.m_t = position.m_segmentRatio is > 0 and < 1 ? spline.GetTValueFromLinearRatio(position.m_knotIndex, position.m_segmentRatio) : Maths.Clamp01(position.m_segmentRatio);
        spline.GetTransformFromTValue(out position.m_position, position.m_knotIndex, position.m_t);
    }

    /// <summary>The spline to go on with and the distance on it at which to begin, or null.</summary>
    protected virtual BaseSpline? AdvanceToNextSpline(bool reverse, out float delta)
    {
        delta = 0;
        return null;
    }
}
