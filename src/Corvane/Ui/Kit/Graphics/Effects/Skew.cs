namespace Corvane.Ui.Kit;

/// <summary>Lets a graphic lean.</summary>
public sealed class Skew : VertexEffect
{
    private readonly bool m_lerpFromZeroOnEnable;
    private readonly float m_lerpTime = 0.2f;
    private readonly SkewAnchor m_skewAnchor;
    private readonly SkewClamp m_clampToSide;

    /// <summary>How far it goes to the side for each unit of height, and up for each unit of width.</summary>
    private Vector2 m_skew;

    /// <summary>How much of that is seen while it grows.</summary>
    private float m_share = 1;
    private Routine? m_growth;

    /// <summary>What stays in its place: the middle, or the element's pivot.</summary>
    public enum SkewAnchor { AverageCentre, RectPivot }

    public void ChangeSkewAmount(Vector2 skew, bool instant)
    {
        m_skew = skew;
        StopRoutine(m_growth);
        m_share = 1;
        Redraw();
        if (!instant)
        {
            Grow();
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (m_lerpFromZeroOnEnable)
        {
            Grow();
        }
    }

    protected override void Change(ref UiVertex vertex, Rect bounds)
    {
        Vector2 anchor = m_skewAnchor == SkewAnchor.RectPivot ? default : bounds.Centre;
        Vector2 fromAnchor = vertex.Position - anchor, fromMiddle = vertex.Position - bounds.Centre;
        bool isUpright = fromMiddle.X < 0 ? m_clampToSide.HasFlag(SkewClamp.Left) : m_clampToSide.HasFlag(SkewClamp.Right);
        bool isLevel = fromMiddle.Y < 0 ? m_clampToSide.HasFlag(SkewClamp.Bottom) : m_clampToSide.HasFlag(SkewClamp.Top);
        vertex.Position += new Vector2(isUpright ? 0 : fromAnchor.Y * m_skew.X, isLevel ? 0 : fromAnchor.X * m_skew.Y) * m_share;
    }

    private void Grow() => m_growth = StartRoutine(CurveSteps.Glide(m_lerpTime, share =>
    {
        m_share = share;
        Redraw();
    }));
}
