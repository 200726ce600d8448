namespace Engine;

/// <summary>Draws a mark on the ground where its object went, as long as it is on. The mark fades with time.</summary>
public sealed class TrailRenderer : SoftEffect
{
    private const float Spacing = 0.7f;

    private readonly List<Mark> m_marks = [];
    private bool m_continues;

    /// <summary>Whether it draws on; what is drawn stays until it fades.</summary>
    public bool Emitting { get; set; }

    public float Width { get; set; } = 0.3f;

    public float Seconds { get; set; } = 5;

    internal override void AddTo(DynamicMesh mesh, Vector3 eye)
    {
        for (int i = 1; i < m_marks.Count; i++)
        {
            Mark from = m_marks[i - 1], to = m_marks[i];
            float strength = StrengthAt(Vector3.Distance(eye, to.Place));
            if (to.Continues && strength > 0)
            {
                int first = mesh.Add(Dark(from, -1));
                mesh.Add(Dark(from, 1));
                mesh.Add(Dark(to, 1));
                mesh.Add(Dark(to, -1));
                mesh.Triangle(first, first + 1, first + 2);
                mesh.Triangle(first, first + 2, first + 3);
            }

            MeshVertex Dark(Mark mark, float side) => Point(mark.Place + (mark.Aside * side), strength * Maths.Clamp01(2 * (1 - ((float)(Time.Now - mark.Time) / Seconds))), byte.MaxValue);
        }
    }

    protected internal override void LateUpdate()
    {
        int old = 0;
        while (old < m_marks.Count && Time.Now - m_marks[old].Time > Seconds)
        {
            old++;
        }
        m_marks.RemoveRange(0, old);
        m_continues &= Emitting && m_marks.Count > 0;
        if (!Emitting)
        {
            return;
        }
        if (!m_continues || Vector3.DistanceSquared(m_marks[^1].Place, Transform.Position) > Spacing * Spacing)
        {
            m_marks.Add(new Mark(Transform.Position, Transform.Right * (Width / 2), Time.Now, m_continues));
            m_continues = true;
        }
    }

    protected internal override void OnDisable()
    {
        m_marks.Clear();
        m_continues = false;
        base.OnDisable();
    }

    private readonly record struct Mark(Vector3 Place, Vector3 Aside, double Time, bool Continues);
}
