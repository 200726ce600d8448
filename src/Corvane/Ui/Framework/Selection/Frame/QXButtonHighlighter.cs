using static Corvane.Ui.Framework.QXButtonHighlightCustomisations;

namespace Corvane.Ui.Framework;

/// <summary>
/// The frame around what is selected, over everything else: it glides from control to control, and closes around one that nothing leads to. Then it
/// breathes slowly.
/// </summary>
[ExecutionOrder(AfterAllThatMoves)]
public sealed class QXButtonHighlighter : Component
{
    private const int AfterAllThatMoves = 5000;

    /// <summary>Pixels by which a frame reaches beyond its control at most.</summary>
    private const float Reach = 24;

    private readonly Mask m_window = null!;
    private readonly RectTransform m_frame = null!;
    private readonly QXButtonHighlightCustomisations m_defaultCustomisation = null!;
    private readonly ButtonHighlightChangeTargets[] m_customisableLayers = [];
    private readonly ClipPlayer m_customisableAnimator = null!;
    private readonly float m_from = 1.06f;
    private readonly float m_seconds = 0.2f;
    private readonly float m_breath = 1.2f;
    private readonly float m_faintest = 0.75f;
    private Selectable? m_wanted;
    private Selectable? m_control;

    /// <summary>The look that the frame had, which is none once it has the one that the control wants.</summary>
    private IReadOnlyList<ButtonHighlightChangeSource> m_cachedChangeSource = [];
    private IReadOnlyList<ButtonHighlightChangeSource> m_currentChangeSource = [];
    private QXButtonHighlightCustomisations? m_look;
    private float m_time;

    /// <summary>Where the frame is, in pixels.</summary>
    private Rect m_place;

    /// <summary>How far its lower left and upper right corners were from those of the control when it set out. Both may move meanwhile, with their list.</summary>
    private (Vector2 Min, Vector2 Max) m_away;

    /// <summary>Surrounds a control from now on, or nothing.</summary>
    public void Surround(Selectable? control) => m_wanted = control;

    /// <summary>Whether the frame has come to the control and stays there.</summary>
    public bool IsAt(Selectable control) => ReferenceEquals(control, m_control) && m_time >= m_seconds;

    protected override void LateUpdate()
    {
        if (m_wanted.OrNull() is not { } control)
        {
            Leave();
            return;
        }
        var own = control as QXSelectable;
        RectTransform element = own.OrNull()?.HighlightParentTransform.OrNull() ?? (RectTransform)control.Transform;
        Rect there = element.ScreenRect;
        if (!ReferenceEquals(control, m_control))
        {
            Vector2 around = there.Size * (m_from - 1) / 2;
            m_away = m_control.OrNull() is { IsActiveAndEnabled: true } ? (m_place.Min - there.Min, m_place.Max - there.Max) : (-around, around);
            (m_control, m_time) = (control, 0);
            m_frame.SceneObject.SetActive(true);
            TakeOn(own.OrNull()?.Customisations.OrNull() ?? control.GetComponent<HighlightLook>()?.Customisations.OrNull() ?? m_defaultCustomisation);
        }
        m_time += Time.UnscaledDelta;
        float share = EaseUtilities.OutCubic(Math.Min(1, m_time / m_seconds));
        Blend(share);
        m_place = Rect.Between(there.Min + (m_away.Min * (1 - share)), there.Max + (m_away.Max * (1 - share)));
        Place(element.IsMirrored, WindowOf(element, there, share));
        float faded = (1 - MathF.Cos(Math.Max(0, m_time - m_seconds) / m_breath * MathF.Tau)) / 2;
        m_frame.GetComponent<CanvasGroup>()!.Alpha = float.Lerp(1, m_faintest, faded) * OpacityOf(control.Transform);
    }

    private void TakeOn(QXButtonHighlightCustomisations look)
    {
        Rest();
        (m_cachedChangeSource, m_currentChangeSource, m_look) = (m_currentChangeSource, look.ButtonHighlightLayerData, look);
        for (int i = 0; i < m_customisableLayers.Length; i++)
        {
            ButtonHighlightChangeSource? previous = m_cachedChangeSource.ElementAtOrDefault(i), current = m_currentChangeSource.ElementAtOrDefault(i);
            foreach (ModifiedOnUISelection modification in m_customisableLayers[i].UISelectionModifications)
            {
                if (current is null)
                {
                    modification.OnDeactivate();
                }
                else if (previous is null)
                {
                    modification.OnActivate(current);
                }
                else
                {
                    modification.OnHighlightBegin(previous, current);
                }
            }
        }
    }

    /// <summary>Nothing more to do once the look is that of the control.</summary>
    private void Blend(float share)
    {
        if (m_look is not { } look)
        {
            return;
        }
        for (int i = 0; i < Math.Min(m_cachedChangeSource.Count, m_currentChangeSource.Count); i++)
        {
            foreach (ModifiedOnUISelection modification in m_customisableLayers[i].UISelectionModifications)
            {
                modification.OnHighlightUpdated(m_cachedChangeSource[i], m_currentChangeSource[i], share);
                if (share >= 1)
                {
                    modification.OnHighlightEnd(m_cachedChangeSource[i], m_currentChangeSource[i]);
                }
            }
        }
        if (share >= 1)
        {
            m_look = null;
            Play(look.AnimationClip);
        }
    }

    private void Play(AnimationClip? clip)
    {
        m_customisableAnimator.Clip = clip;
        if (clip != null)
        {
            m_customisableAnimator.Play();
        }
    }

    private void Rest()
    {
        m_customisableAnimator.Rewind();
        m_customisableAnimator.Stop();
    }

    private void Leave()
    {
        if (m_frame.SceneObject.ActiveSelf)
        {
            Rest();
            foreach (ModifiedOnUISelection modification in m_customisableLayers.SelectMany(static layer => layer.UISelectionModifications))
            {
                modification.OnDeactivate();
            }
            m_frame.SceneObject.SetActive(false);
            (m_control, m_look, m_cachedChangeSource, m_currentChangeSource) = (null, null, [], []);
        }
    }

    private void Place(bool isMirrored, Rect window)
    {
        float scale = Transform.LocalScale.X;                               // the canvas's own: pixels in a unit
        m_window.Enabled = window.Size != new Vector2(Screen.Width, Screen.Height);
        ((RectTransform)m_window.Transform).Place(new RectPlacement(default, default, default, window.Size / scale, window.Min / scale));
        Vector2 centre = (m_place.Centre - window.Min) / scale;
        m_frame.Mirror(isMirrored);                                         // which counts from the right then
        centre.X = isMirrored ? (window.Width / scale) - centre.X : centre.X;
        m_frame.Place(new RectPlacement(default, default, new Vector2(0.5f), m_place.Size / scale, centre));
    }

    /// <summary>
    /// Where the frame is seen: it ends with the control's list on the sides where the control has left that. One that is wholly in view has all of its
    /// frame, and a frame that comes from outside the list is cut off little by little.
    /// </summary>
    private Rect WindowOf(RectTransform element, Rect there, float share)
    {
        Vector2 least = default, most = new(Screen.Width, Screen.Height);
        if (element.GetComponentInParent<ScrollRect>()?.Viewport.ScreenRect is { } list)
        {
            Vector2 startLeast = Vector2.Min(list.Min, there.Min + m_away.Min - new Vector2(Reach)), startMost = Vector2.Max(list.Max, there.Max + m_away.Max + new Vector2(Reach));
            for (int axis = 0; axis < 2; axis++)
            {
                least[axis] = there.Min[axis] < list.Min[axis] - 1 ? float.Lerp(startLeast[axis], list.Min[axis], share) : least[axis];
                most[axis] = there.Max[axis] > list.Max[axis] + 1 ? float.Lerp(startMost[axis], list.Max[axis], share) : most[axis];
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

    /// <summary>A layer of the frame, by what changes on it.</summary>
    public sealed class ButtonHighlightChangeTargets
    {
        private readonly ModifiedOnUISelection[] m_uiSelectionModifications = [];

        public IReadOnlyList<ModifiedOnUISelection> UISelectionModifications => m_uiSelectionModifications;
    }
}
