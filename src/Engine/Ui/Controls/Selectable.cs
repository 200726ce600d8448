namespace Engine;

/// <summary>A control that can be selected, pressed and switched off, and that knows its neighbours.</summary>
public class Selectable : Component, IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler, ISelectHandler, IDeselectHandler, IMoveHandler
{
    private static readonly List<Selectable> s_all = [];

    private SelectionState? m_shown;
    private bool m_isPressed;
    private bool m_isInside;

    /// <summary>How a control looks at the moment.</summary>
    public enum SelectionState { Normal, Highlighted, Pressed, Selected, Disabled }

    /// <summary>Plays the sounds of all controls; the game sets it.</summary>
    public static Action<AudioClip>? SoundPlayer { get; set; }

    /// <summary>Heard when the control does something.</summary>
    public AudioClip? PressSound { get; set; }

    /// <summary>Heard when keys or a gamepad lead from here to a neighbour.</summary>
    public AudioClip? MoveSound { get; set; }

    /// <summary>Whether the control reacts; groups above it may forbid that too.</summary>
    public bool Interactable
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = true;

    /// <summary>Neighbours that differ from the nearest ones.</summary>
    public Selectable? Up { get; set; }

    public Selectable? Down { get; set; }

    public Selectable? Left { get; set; }

    public Selectable? Right { get; set; }

    public bool IsSelected { get; private set; }

    /// <summary>Whether the control and all groups above it react.</summary>
    public bool IsInteractable => Interactable && CanvasGroup.Allows(SceneObject, static group => group.Interactable);

    /// <summary>Selects the control.</summary>
    public void Select() => EventSystem.Current?.SetSelected(SceneObject);

    /// <summary>The neighbour on a side: the given one, or else the control that lies best in that direction.</summary>
    public Selectable? FindNeighbour(MoveDirection direction)
    {
        (Selectable? given, Vector2 way) = direction switch
        {
            MoveDirection.Up => (Up, Vector2.UnitY),
            MoveDirection.Down => (Down, -Vector2.UnitY),
            MoveDirection.Left => (Left, -Vector2.UnitX),
            MoveDirection.Right => (Right, Vector2.UnitX),
            _ => (null, default),
        };
        if (given.OrNull() is { IsActiveAndEnabled: true, IsInteractable: true } neighbour)
        {
            return neighbour;
        }
        Vector2 from = EdgeTowards(way);
        Selectable? best = null;
        float bestScore = 0;
        foreach (Selectable other in s_all)
        {
            if (ReferenceEquals(other, this) || !other.IsInteractable)
            {
                continue;
            }
            Vector2 to = other.Middle - from;
            float along = Vector2.Dot(to, way);

            // near ones win, and those straight ahead over those to the side
            float score = along / Math.Max(to.LengthSquared(), 0.01f);
            if (along > 0 && score > bestScore)
            {
                (best, bestScore) = (other, score);
            }
        }
        return best;
    }

    public virtual void OnPointerDown(PointerEventData eventData)
    {
        if (eventData.PointerId == PointerInputModule.MouseRightId || eventData.PointerId == PointerInputModule.MouseMiddleId)
        {
            return;
        }
        m_isPressed = true;
        if (IsInteractable)
        {
            eventData.EventSystem.SetSelected(SceneObject, eventData);
        }
        Refresh();
    }

    public virtual void OnPointerUp(PointerEventData eventData)
    {
        m_isPressed = false;
        Refresh();
    }

    public virtual void OnPointerEnter(PointerEventData eventData)
    {
        m_isInside = true;
        Refresh();
    }

    public virtual void OnPointerExit(PointerEventData eventData)
    {
        m_isInside = false;
        Refresh();
    }

    public virtual void OnSelect(BaseEventData eventData)
    {
        IsSelected = true;
        Refresh();
    }

    public virtual void OnDeselect(BaseEventData eventData)
    {
        IsSelected = false;
        Refresh();
    }

    public virtual void OnMove(AxisEventData eventData)
    {
        if (FindNeighbour(eventData.MoveDirection) is { } neighbour)
        {
            PlaySound(MoveSound);
            eventData.EventSystem.SetSelected(neighbour.SceneObject, eventData);
            neighbour.GetComponentInParent<ScrollRect>().OrNull()?.Reveal((RectTransform)neighbour.Transform);
        }
    }

    protected internal override void OnEnable()
    {
        s_all.Add(this);
        m_shown = null;                                                     // what was shown before the control woke up is not known to it
        Refresh();
    }

    protected internal override void OnDisable()
    {
        s_all.Remove(this);
        m_isPressed = m_isInside = false;
    }

    /// <summary>Comes when the control is to look different.</summary>
    protected virtual void Show(SelectionState state) { }

    protected static void PlaySound(AudioClip? clip)
    {
        if (clip is not null)
        {
            SoundPlayer?.Invoke(clip);
        }
    }

    internal static void Reset()
    {
        s_all.Clear();
        SoundPlayer = null;
    }

    private Vector2 Middle
    {
        get
        {
            Vector3 place = Transform.TransformPoint(Transform is RectTransform element ? new Vector3(element.Rect.Centre, 0) : default);
            return new Vector2(place.X, place.Y);
        }
    }

    private Vector2 EdgeTowards(Vector2 way)
    {
        Vector2 half = Transform is RectTransform element ? element.Rect.Size / 2 * Transform.LossyScale.X : default;
        return Middle + (way * half);
    }

    private void Refresh()
    {
        SelectionState state = !IsInteractable ? SelectionState.Disabled
            : m_isPressed ? SelectionState.Pressed
            : IsSelected ? SelectionState.Selected
            : m_isInside ? SelectionState.Highlighted
            : SelectionState.Normal;
        if (state != m_shown)
        {
            m_shown = state;
            Show(state);
        }
    }
}
