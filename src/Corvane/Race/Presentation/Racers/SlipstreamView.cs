using Corvane.Race.Simulation;
using Corvane.Race.Simulation.Trails;

namespace Corvane.Race.Presentation;

/// <summary>Shows the slipstream behind a racer: streaks of air that hang along its way and fade towards the end.</summary>
public sealed class SlipstreamView : Component
{
    /// <summary>Two streaks of one metre along z, one metre to either side.</summary>
    private readonly string m_model = "";
    private readonly float m_spacing = 6;
    private readonly float m_length = 3.2f;
    private readonly float m_reach = 80;
    private readonly float m_alpha = 0.85f;
    private SlipstreamTrailProvider? m_trail;
    private SegmentViews? m_views;
    private Character? m_character;
    private Vector3 m_lastEnd;
    private float m_travelled;

    protected override void Start() => m_character = GetComponent<Character>();

    protected override void LateUpdate()
    {
        if (SceneRenderer.Current is null || m_character.OrNull()?.IsInitialised != true)
        {
            return;
        }
        m_trail = m_trail.OrNull() ?? GetComponent<SlipstreamTrailProvider>();
        if (m_trail == null)
        {
            Enabled = false;
            return;
        }
        m_views ??= new SegmentViews(Transform, m_model);
        m_views.HideFrom(m_trail.IsActive ? PlaceStreaks(m_trail.Pieces) : 0);
    }

    /// <summary>Walks the trail backwards from the racer. The streaks stay where they are in the world while the racer drives on.</summary>
    private int PlaceStreaks(IReadOnlyList<TrailProvider.TrailPiece> pieces)
    {
        Vector3 end = pieces[^1].Position;
        m_travelled = (m_travelled + Vector3.Distance(end, m_lastEnd)) % m_spacing;
        m_lastEnd = end;
        (int count, float next, float passed) = (0, m_travelled, 0);
        for (int i = pieces.Count - 1; i > 0 && next < m_reach; i--)
        {
            Vector3 from = pieces[i].Position, way = pieces[i - 1].Position - from;
            float length = way.Length();
            for (; next < passed + length && next < m_reach; next += m_spacing)
            {
                float share = next / m_reach, appears = Math.Min(1, next / m_spacing);
                m_views!.Place(count++, from + (way * ((next - passed) / length)), Maths.LookRotation(way / length, Vector3.UnitY),
                    new Vector3(m_trail!.Width * 0.4f, 1, m_length), m_alpha * appears * (1 - share));
            }
            passed += length;
        }
        return count;
    }
}
