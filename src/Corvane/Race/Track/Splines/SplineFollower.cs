namespace Corvane.Race.Track;

/// <summary>Carries its object along a curve, again and again.</summary>
public sealed class SplineFollower : Component
{
    private readonly Tracker m_tracker = new();
    private readonly Spline m_spline = null!;

    /// <summary>Metres in a second; on a page, pixels.</summary>
    private readonly float m_speed = 1;

    protected override void Start() => m_tracker.Reset(m_spline.GetPositionOnSplineWithDistance(0));

    protected override void Update()
    {
        m_tracker.AdvanceDistanceAlongSpline(m_speed * Time.Delta, static tracker => (tracker.SplinePosition.m_spline!, 0));
        Transform.Position = m_tracker.SplinePosition.m_position;
    }
}
