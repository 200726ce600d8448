namespace Corvane.Ui.Framework;

/// <summary>The frame around what is selected, over everything else: it closes around each new control and then breathes slowly.</summary>
public sealed class QXButtonHighlighter : Component
{
    private readonly Mask m_window = null!;
    private readonly RectTransform m_frame = null!;
    private readonly QXButtonHighlightCustomisations m_defaultCustomisation = null!;
    private readonly ModifiedOnUISelection[] m_modifications = [];
    private readonly float m_from = 1.06f;
    private readonly float m_seconds = 0.09f;
    private readonly float m_breath = 1.2f;
    private readonly float m_faintest = 0.75f;
    private Selectable? m_control;
    private QXButtonHighlightCustomisations? m_previousLook;
    private QXButtonHighlightCustomisations? m_look;
    private float m_time;

    /// <summary>Surrounds a control for this frame, or nothing.</summary>
    public void Surround(Selectable? control)
    {
        if (control == null)
        {
            Leave();
            return;
        }
        var own = control as QXSelectable;
        if (!ReferenceEquals(control, m_control))
        {
            (m_control, m_time) = (control, 0);
            m_frame.SceneObject.SetActive(true);
            TakeOn(own.OrNull()?.Customisations.OrNull() ?? control.GetComponent<HighlightLook>()?.Customisations.OrNull() ?? m_defaultCustomisation);
        }
        m_time += Time.UnscaledDelta;
        float share = Math.Min(1, m_time / m_seconds);
        Blend(share);
        Place(own.OrNull()?.HighlightParentTransform.OrNull() ?? (RectTransform)control.Transform, float.Lerp(m_from, 1, EaseUtilities.OutCubic(share)));
        float faded = (1 - MathF.Cos(Math.Max(0, m_time - m_seconds) / m_breath * MathF.Tau)) / 2;
        m_frame.GetComponent<CanvasGroup>()!.Alpha = float.Lerp(1, m_faintest, faded) * OpacityOf(control.Transform);
    }

    private void TakeOn(QXButtonHighlightCustomisations look)
    {
        (m_previousLook, m_look) = (m_look, look);
        foreach (ModifiedOnUISelection modification in m_modifications)
        {
            if (m_previousLook == null)
            {
                modification.OnActivate(look);
            }
            else
            {
                modification.OnHighlightBegin(m_previousLook, look);
            }
        }
    }

    /// <summary>Nothing more to do once the look is that of the control.</summary>
    private void Blend(float share)
    {
        if (m_previousLook is not { } previous)
        {
            return;
        }
        foreach (ModifiedOnUISelection modification in m_modifications)
        {
            modification.OnHighlightUpdated(previous, m_look!, share);
            if (share >= 1)
            {
                modification.OnHighlightEnd(previous, m_look!);
            }
        }
        m_previousLook = share >= 1 ? null : previous;
    }

    private void Leave()
    {
        if (m_look is { } look)
        {
            foreach (ModifiedOnUISelection modification in m_modifications)
            {
                modification.OnDeactivate(look);
            }
            m_frame.SceneObject.SetActive(false);
            (m_control, m_look, m_previousLook) = (null, null, null);
        }
    }

    private void Place(RectTransform element, float size)
    {
        Rect pixels = element.ScreenRect, window = WindowOf(element, pixels);
        float scale = Transform.LocalScale.X;                               // the canvas's own: pixels in a unit
        m_window.Enabled = window.Size != new Vector2(Screen.Width, Screen.Height);
        ((RectTransform)m_window.Transform).Place(new RectPlacement(default, default, default, window.Size / scale, window.Min / scale));
        Vector2 centre = (pixels.Centre - window.Min) / scale;
        m_frame.Mirror(element.IsMirrored);                                 // which counts from the right then
        centre.X = element.IsMirrored ? (window.Width / scale) - centre.X : centre.X;
        m_frame.Place(new RectPlacement(default, default, new Vector2(0.5f), pixels.Size / scale * size, centre));
    }

    /// <summary>Where the frame is seen: it ends with the control's list on the sides where the control has left that. One that is wholly in view has all of its frame.</summary>
    private static Rect WindowOf(RectTransform element, Rect pixels)
    {
        Vector2 least = default, most = new(Screen.Width, Screen.Height);
        if (element.GetComponentInParent<ScrollRect>()?.Viewport.ScreenRect is { } list)
        {
            for (int axis = 0; axis < 2; axis++)
            {
                least[axis] = pixels.Min[axis] < list.Min[axis] - 1 ? list.Min[axis] : least[axis];
                most[axis] = pixels.Max[axis] > list.Max[axis] + 1 ? list.Max[axis] : most[axis];
            }
        }
        return Rect.Between(least, most);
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
