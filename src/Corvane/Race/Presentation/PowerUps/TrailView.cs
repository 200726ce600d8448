/*
 * Lays one copy of the model at each point of the trail, once a frame in LateUpdate, and reuses
 * the copies it already has.
 */
using Corvane.Race.PowerUps;

namespace Corvane.Race.Presentation;

/// <summary>Shows a trail on the road.</summary>
public sealed class TrailView : Component
{
    private readonly ColliderTrailProvider? m_trail;
    private readonly string m_model = "";
    private SegmentViews? m_views;

    protected override void LateUpdate()
    {
        if (SceneRenderer.Current is null || m_trail == null)
        {
            return;
        }
        m_views ??= new SegmentViews(Transform, m_model);
        int count = 0;
        foreach ((Vector3 place, Vector3 across) in m_trail.Points)
        {
            m_views.Place(count++, place, Maths.LookRotation(Vector3.Cross(across, Vector3.UnitY)), Vector3.One);
        }
        // After the loop count is the first unused number: with 3 points, copies 3 and up from a
        // longer trail are hidden.
        m_views.HideFrom(count);
    }
}
