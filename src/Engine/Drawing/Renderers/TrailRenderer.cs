namespace Engine;

/// <summary>Draws a band where its object went, as long as it is on: a mark on the ground, or a streak in the air. The band fades with time.</summary>
public sealed class TrailRenderer : RibbonRenderer
{
    private const float Spacing = 0.7f;

    private const int MostMarks = 400;

    /// <summary>Those of the part that is being drawn.</summary>
    private static readonly List<Knot> s_knots = new(MostMarks);

    private readonly List<Mark> m_marks = [];
    private bool m_continues;

    public TrailRenderer() => CullDistance = 90;

    /// <summary>Whether it draws on; what is drawn stays until it fades.</summary>
    public bool Emitting { get; set; }

    /// <summary>Turns the band to the eye; otherwise it lies as its object did.</summary>
    public bool FacesEye { get; set; }

    public float Seconds { get; set; } = 5;

    internal override void AddTo(PaintMesh mesh, Vector3 eye)
    {
        s_knots.Clear();
        foreach (Mark mark in m_marks)
        {
            if (!mark.Continues)
            {
                AddPart(mesh, eye);
            }
            s_knots.Add(new Knot(mark.Place, FacesEye ? default : mark.Across, Maths.Clamp01(2 * (1 - ((float)(Time.Now - mark.Time) / Seconds)))));
        }
        if (m_continues)
        {
            s_knots.Add(new Knot(Transform.Position, FacesEye ? default : Transform.Right, 1));
        }
        AddPart(mesh, eye);
    }

    protected internal override void Awake() => m_marks.EnsureCapacity(MostMarks);

    protected internal override void LateUpdate()
    {
        int old = 0;
        while (old < m_marks.Count && Time.Now - m_marks[old].Time > Seconds)
        {
            old++;
        }
        m_marks.RemoveRange(0, old);
        m_continues &= Emitting && m_marks.Count > 0;
        if (Emitting && (!m_continues || Vector3.DistanceSquared(m_marks[^1].Place, Transform.Position) > Spacing * Spacing))
        {
            m_marks.Add(new Mark(Transform.Position, Transform.Right, Time.Now, m_continues));
            m_continues = true;
        }
    }

    protected internal override void OnDisable()
    {
        m_marks.Clear();
        m_continues = false;
        base.OnDisable();
    }

    private void AddPart(PaintMesh mesh, Vector3 eye)
    {
        if (s_knots.Count > 1)
        {
            AddBand(mesh, eye, s_knots);
        }
        s_knots.Clear();
    }

    private readonly record struct Mark(Vector3 Place, Vector3 Across, double Time, bool Continues);
}
