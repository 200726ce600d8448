/*
 * Offers a curve over knots that may move at any time, by keeping a LightWeightSpline on an object
 * of its own. Questions about the curve go through Curve, which compares the knots' present poses
 * with those last laid and lays the curve again if they differ. Callers need not announce a
 * change, but each call walks the children, and a change costs a new measuring of all segments.
 * OnThis makes the places found name this spline instead of the inner curve.
 */
namespace Corvane.Race.Track;

/// <summary>
/// A curve through the knots among the objects below it, which it follows wherever they go. What never moves is better baked from it:
/// a path answers faster.
/// </summary>
public sealed class Spline : Component, BaseSpline
{
    private readonly List<Knot> m_knots = [];
    /// <summary>
    /// Copies of the poses as last laid, in knot order; the knots themselves change in place and
    /// could not show a difference.
    /// </summary>
    private readonly List<(Matrix4x4 Place, Vector3 Prev, Vector3 Next, KnotTrackType Type)> m_laid = [];
    private LightWeightSpline? m_curve;
    private LightWeightSpline.SplineType m_laidType;

    public LightWeightSpline.SplineType Type { get; set; }

    /// <summary>
    /// The direct children with a knot, in child order. The same list is refilled at each reading,
    /// so copy it to keep it, and do not read this again while looping over it.
    /// </summary>
    public IReadOnlyList<Knot> Knots
    {
        get
        {
            m_knots.Clear();
            foreach (Transform child in Transform.Children)
            {
                if (child.SceneObject.GetComponent<Knot>() is { } knot)
                {
                    m_knots.Add(knot);
                }
            }
            return m_knots;
        }
    }

    /// <summary>The curve as its knots lie at this moment.</summary>
    public LightWeightSpline Curve
    {
        get
        {
            // Reading Knots.Count also refills m_knots for the loop below. Without a curve that
            // reading is skipped, but then the loop does not run either.
            bool isNew = m_curve == null || Knots.Count != m_laid.Count || m_laidType != Type;
            for (int i = 0; !isNew && i < m_knots.Count; i++)
            {
                isNew = m_knots[i].Pose != m_laid[i];
            }
            if (isNew)
            {
                Lay();
            }
            return m_curve!;
        }
    }

    public int KnotCount => Knots.Count;

    public float TotalLength => Curve.TotalLength;

    public float TotalLengthInverse => Curve.TotalLengthInverse;

    public LightweightTransform GetKnotTransform(int index) => Curve.GetKnotTransform(index);

    public KnotTrackType GetKnotType(int index) => Knots[index].Type;

    public float GetKnotLength(int knotIndex) => Curve.GetKnotLength(knotIndex);

    public float GetKnotInverseLength(int knotIndex) => Curve.GetKnotInverseLength(knotIndex);

    public float GetLinearRatioFromTValue(int knotIndex, float t) => Curve.GetLinearRatioFromTValue(knotIndex, t);

    public float GetTValueFromLinearRatio(int knotIndex, float segmentRatio) => Curve.GetTValueFromLinearRatio(knotIndex, segmentRatio);

    public SplinePosition FindNearestPointOnSpline(Vector3 position) => OnThis(Curve.FindNearestPointOnSpline(position));

    public SplinePosition FindAdjacentPointOnSpline(Vector3 position, Vector3 forward) => OnThis(Curve.FindAdjacentPointOnSpline(position, forward));

    public SplinePosition GetPositionOnSplineWithDistance(float distance) => OnThis(Curve.GetPositionOnSplineWithDistance(distance));

    public void RecalulatePositions() => Lay();

    public void GetTransformFromTValue(out Vector3 position, out Vector3 tangent, int knot, float t) => Curve.GetTransformFromTValue(out position, out tangent, knot, t);

    public void GetTransformFromTValue(out Vector3 position, out Quaternion rotation, int knot, float t) => Curve.GetTransformFromTValue(out position, out rotation, knot, t);

    public void GetTransformFromTValue(out Vector3 position, int knot, float t) => Curve.GetTransformFromTValue(out position, knot, t);

    /// <summary>
    /// The curve's object is not put below this one, so it has to be destroyed separately.
    /// </summary>
    protected override void OnDestroy() => Destroy(m_curve.OrNull()?.SceneObject);

    private void Lay()
    {
        m_curve = m_curve.OrNull() ?? new SceneObject("curve").AddComponent<LightWeightSpline>();
        m_laid.Clear();
        m_laid.AddRange(Knots.Select(static knot => knot.Pose));
        m_curve.Lay(m_laidType = Type, [.. m_laid.Select(static pose =>
        {
            var knot = new LightWeightSpline.LightWeightKnot();
            // World matrices go in as local ones, which holds only while the curve's object stays
            // at the origin, unturned and unscaled. Lay fills in the lengths and tables.
            knot.Initialise(pose.Place, pose.Type, 0, pose.Prev, pose.Next, []);
            return knot;
        })]);
    }

    /// <summary>
    /// An empty place stays wholly empty.
    /// </summary>
    private SplinePosition OnThis(SplinePosition place) => place.m_valid ? place with { m_spline = this } : place;
}
