using Corvane.Race.Simulation;

namespace Corvane.Race.PowerUps;

/// <summary>A ribbon on the road behind a racer. Whoever drives into a part of it that has not faded yet is touched.</summary>
public sealed class ColliderTrailProvider : Component
{
    private readonly float m_width = 2.2f;
    private readonly float m_spacing = 1.5f;
    private readonly List<(Vector3 Place, Vector3 Across, double Ends)> m_points = [];
    private Character? m_owner;
    private float m_lifetime;
    private Action<Character>? m_touched;

    /// <summary>The places of the trail that still last, the oldest first, each with half its width.</summary>
    public IEnumerable<(Vector3 Place, Vector3 Across)> Points => m_points.Select(point => (point.Place, point.Across));

    /// <summary>Starts a new trail behind a racer.</summary>
    public void Begin(Character owner, float lifetime, Action<Character> touched)
    {
        m_points.Clear();
        (m_owner, m_lifetime, m_touched) = (owner, lifetime, touched);
    }

    /// <summary>The trail grows no further, but lies on until it has faded.</summary>
    public void Detach() => m_owner = null;

    protected override void Update()
    {
        m_points.RemoveAll(point => point.Ends <= Time.Now);
        if (m_owner.OrNull() is { } owner && !owner.IsInAir && (m_points.Count == 0 || Vector3.DistanceSquared(m_points[^1].Place, owner.CurrentPosition) > m_spacing * m_spacing))
        {
            m_points.Add((owner.CurrentPosition, owner.Transform.Right * (m_width / 2), Time.Now + m_lifetime));
        }
        foreach (Character racer in RaceCharactersManager.Instance.OrNull()?.Characters ?? [])
        {
            if (!racer.IsInAir && IsOnTrail(racer.CurrentPosition))
            {
                m_touched?.Invoke(racer);
            }
        }
    }

    protected override void OnDisable() => m_points.Clear();

    private bool IsOnTrail(Vector3 place)
    {
        float reach = Math.Max(m_width / 2, m_spacing);
        foreach ((Vector3 point, _, _) in m_points)
        {
            if (Vector3.DistanceSquared(point, place) < reach * reach)
            {
                return true;
            }
        }
        return false;
    }
}
