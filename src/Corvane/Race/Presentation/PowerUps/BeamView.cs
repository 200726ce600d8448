namespace Corvane.Race.Presentation;

/// <summary>A beam of light from point to point. It grows towards its end, and is thick while it has a target.</summary>
public sealed class BeamView : Component
{
    private readonly string m_model = "";
    private SegmentViews? m_views;

    public void Show(IReadOnlyList<Vector3> points, bool hasTarget, float progress)
    {
        if (SceneRenderer.Current is null)
        {
            return;
        }
        m_views ??= new SegmentViews(Transform, m_model);
        float width = (hasTarget ? 1 : 0.45f) * (0.6f + (0.9f * progress));
        for (int i = 0; i + 1 < points.Count; i++)
        {
            Vector3 way = points[i + 1] - points[i];
            m_views.Place(i, points[i] + new Vector3(0, 0.6f, 0), Maths.LookRotation(Maths.Normalise(way)), new Vector3(width, width, way.Length()));
        }
        m_views.HideFrom(points.Count - 1);
    }

    public void Hide() => m_views?.HideFrom(0);
}
