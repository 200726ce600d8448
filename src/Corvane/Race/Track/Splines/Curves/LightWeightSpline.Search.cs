/*
 * Finds places on the curve: the one nearest to a point, the one where a plane cuts it, and the
 * one at a distance along it. Each search walks the segments from the first knot, settles on a
 * segment and a t, and lets GetPositionFromTValue turn them into distances through the segment's
 * length table; a knot that lies on the plane is answered by AtKnot instead. The knots' stored
 * world places are used, so these must be up to date.
 */
namespace Corvane.Race.Track;

public sealed partial class LightWeightSpline
{
    public SplinePosition FindNearestPointOnSpline(Vector3 position)
    {
        (SplinePosition nearest, float best) = (default, float.MaxValue);
        for (int i = 0; i < m_knots.Length - 1; i++)
        {
            SplineControlsPoints controls = GetControlsForKnots(i, i + 1, null);
            float t = FindNearestPointOnSpline(position, ref controls, NearestEpsilon), distance = Vector3.DistanceSquared(PointAlongSpline(t, ref controls), position);
            // On a tie the earlier segment keeps the place; with fewer than two knots the empty
            // place is returned.
            if (distance < best)
            {
                (nearest, best) = (GetPositionFromTValue(i, t), distance);
            }
        }
        return nearest;
    }

    /// <summary>The t of the nearest point of one segment.</summary>
    public float FindNearestPointOnSpline(Vector3 point, ref SplineControlsPoints controls, float epsilon) => m_type == SplineType.CatmullRom
        ? CatmullRom.FindNearestPointOnSpline(point, ref controls, epsilon) : Bezier.FindNearestPointOnSpline(point, controls, epsilon);

    /// <summary>An empty place when the plane cuts the curve nowhere.</summary>
    public SplinePosition FindAdjacentPointOnSpline(Vector3 position, Vector3 forward)
    {
        // The dot products grow with the length of forward, so a forward of length 2 narrows this
        // to 0.005.
        const float there = 0.01f;
        for (int i = 0; i < m_knots.Length - 1; i++)
        {
            float before = Vector3.Dot(forward, position - m_knots[i].Transform.Location), after = Vector3.Dot(forward, position - m_knots[i + 1].Transform.Location);
            if (Math.Abs(before) <= there || Math.Abs(after) <= there)
            {
                // AtKnot leaves t at 0 and needs no following knot, so the last knot can be
                // answered too.
                return AtKnot(Math.Abs(before) <= there ? i : i + 1);
            }
            if (before >= 0 != after >= 0)
            {
                return GetPositionFromTValue(i, FindAdjacentPointOnSegment(forward, position, GetControlsForKnots(i, i + 1, null)));
            }
        }
        return default;
    }

    /// <summary>The t at which a segment passes through the plane, which lies between its ends.</summary>
    public float FindAdjacentPointOnSegment(Vector3 forward, Vector3 pointOnPlane, SplineControlsPoints curveControls)
    {
        (float low, float high) = (0, 1);
        bool isAhead = IsAhead(0);
        // Seventeen halvings bring the width from 1 to below 1e-5; low stays on the start's side
        // of the plane throughout.
        while (high - low > NearestEpsilon)
        {
            float middle = (low + high) / 2;
            (low, high) = IsAhead(middle) == isAhead ? (middle, high) : (low, middle);
        }
        return low;

        bool IsAhead(float t) => Vector3.Dot(forward, pointOnPlane - PointAlongSpline(t, ref curveControls)) >= 0;
    }

    /// <summary>An empty place past the end.</summary>
    public SplinePosition GetPositionOnSplineWithDistance(float distance)
    {
        // What is left of distance counts from knot i: with lengths 10 and 20, a distance of 15
        // leaves 5 and gives knot 1 at ratio 0.25, while 30 runs past the end.
        for (int i = 0; i < m_knots.Length - 1; distance -= m_knots[i++].Length)
        {
            if (distance < m_knots[i].Length)
            {
                return GetPositionFromTValue(i, GetTValueFromLinearRatio(i, distance / m_knots[i].Length));
            }
        }
        return default;
    }

    /// <summary>
    /// Needs a knot after knotIndex, since the point comes from the segment between the two.
    /// </summary>
    public SplinePosition GetPositionFromTValue(int knotIndex, float t)
    {
        GetTransformFromTValue(out Vector3 point, knotIndex, t);
        float ratio = GetLinearRatioFromTValue(knotIndex, t);
        return AtKnot(knotIndex) with
        {
            m_position = point,
            m_t = t,
            m_segmentRatio = ratio,
            m_segmentDistance = ratio * m_knots[knotIndex].Length,
            m_splineDistance = DistanceTo(knotIndex) + (ratio * m_knots[knotIndex].Length),
            m_splineRatio = (DistanceTo(knotIndex) + (ratio * m_knots[knotIndex].Length)) * TotalLengthInverse,
        };
    }

    private SplinePosition AtKnot(int knot) => new()
    {
        m_valid = true,
        m_position = m_knots[knot].Transform.Location,
        m_spline = this,
        m_knotIndex = knot,
        m_splineDistance = DistanceTo(knot),
        m_splineRatio = DistanceTo(knot) * TotalLengthInverse,
    };

    private float DistanceTo(int knot)
    {
        float distance = 0;
        for (int i = 0; i < knot; i++)
        {
            distance += m_knots[i].Length;
        }
        return distance;
    }
}
