namespace Corvane.Ui.Framework;

/// <summary>How one kind of control moves while it is pressed: its size by the first curves, its place when the press is refused. Without a curve it keeps still.</summary>
public sealed class QXCurveAnimatedGraphicCurveCollection : DataAsset
{
    private readonly QXCurve? m_onPressedXCurve;
    private readonly QXCurve? m_onPressedYCurve;
    private readonly QXCurve? m_onReleasedXCurve;
    private readonly QXCurve? m_onReleasedYCurve;
    private readonly QXCurve? m_onDisabledXCurve;
    private readonly QXCurve? m_onDisabledYCurve;
    private readonly QXCurve? m_onHighlightedXCurve;
    private readonly QXCurve? m_onHighlightedYCurve;
    private readonly Vector2 m_onDisabledAnimDirection;

    public (QXCurve? X, QXCurve? Y) OnPressed => (m_onPressedXCurve, m_onPressedYCurve);

    public (QXCurve? X, QXCurve? Y) OnReleased => (m_onReleasedXCurve, m_onReleasedYCurve);

    /// <summary>When the selection or the pointer comes; nothing for most controls.</summary>
    public (QXCurve? X, QXCurve? Y) OnHighlighted => (m_onHighlightedXCurve, m_onHighlightedYCurve);

    public bool AnimatesHighlight => m_onHighlightedXCurve != null || m_onHighlightedYCurve != null;

    /// <summary>Shares of the <see cref="OnDisabledAnimDirection"/>.</summary>
    public (QXCurve? X, QXCurve? Y) OnDisabled => (m_onDisabledXCurve, m_onDisabledYCurve);

    public Vector2 OnDisabledAnimDirection => m_onDisabledAnimDirection;
}
