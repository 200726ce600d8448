namespace Corvane.Ui.Framework;

/// <summary>The frame around what is selected, over everything else: it closes around each new control and then breathes slowly.</summary>
public sealed class QXButtonHighlighter : Component
{
    private readonly Image m_frame = null!;
    private readonly QXButtonHighlightCustomisations m_defaultCustomisation = null!;
    private readonly float m_from = 1.06f;
    private readonly float m_seconds = 0.09f;
    private readonly float m_breath = 1.2f;
    private readonly float m_faintest = 0.75f;
    private Selectable? m_control;
    private float m_time;

    /// <summary>The colour of the control before.</summary>
    private Colour m_fromColour = Colour.White;

    /// <summary>Surrounds a control for this frame, or nothing.</summary>
    public void Surround(Selectable? control)
    {
        m_frame.SceneObject.SetActive(control != null);
        if (control == null)
        {
            m_control = null;
            return;
        }
        var own = control as QXSelectable;
        QXButtonHighlightCustomisations look = own.OrNull()?.Customisations.OrNull() ?? m_defaultCustomisation;
        if (!ReferenceEquals(control, m_control))
        {
            m_fromColour = m_frame.Colour;
            (m_control, m_time) = (control, 0);
            (m_frame.Sprite, m_frame.ScaleBorder) = (look.Sprite, look.ScaleBorder);
        }
        m_time += Time.UnscaledDelta;
        float way = EaseUtilities.OutCubic(Math.Min(1, m_time / m_seconds));
        Place(own.OrNull()?.HighlightParentTransform.OrNull() ?? (RectTransform)control.Transform, look.Margin, float.Lerp(m_from, 1, way));
        float faded = (1 - MathF.Cos(Math.Max(0, m_time - m_seconds) / m_breath * MathF.Tau)) / 2;
        m_frame.Colour = LABColor.Lerp(m_fromColour, look.Colour, way) with { A = float.Lerp(1, m_faintest, faded) * OpacityOf(control.Transform) };
    }

    private void Place(RectTransform element, float margin, float size)
    {
        Rect pixels = element.ScreenRect;
        float scale = Transform.LocalScale.X;                               // the canvas's own: pixels in a unit
        m_frame.RectTransform.Place(new RectPlacement(default, default, new Vector2(0.5f), ((pixels.Size / scale) + new Vector2(2 * margin)) * size, pixels.Centre / scale));
    }

    /// <summary>The frame fades with the page that holds the control.</summary>
    private static float OpacityOf(Transform element)
    {
        float opacity = 1;
        for (Transform? at = element; at != null; at = at.Parent)
        {
            opacity *= at.SceneObject.GetComponent<CanvasGroup>().OrNull()?.Alpha ?? 1;
        }
        return opacity;
    }
}
