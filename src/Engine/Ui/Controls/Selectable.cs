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

    /// <summary>Whether the player leads the selection by keys or gamepad and has to see where it is; the game sets it.</summary>
    public static bool ShowsSelection
    {
        get;
        set
        {
            field = value;
            s_all.ForEach(static control => control.ShowRing());
        }
    }

    /// <summary>Shown around the control while the selection is here and has to be seen.</summary>
    public SceneObject? Ring { get; set; }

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
        (Vector2 middle, Vector2 half) = Place;
        Vector2 from = middle + (way * half);
        Selectable? best = null;
        float bestScore = 0;
        foreach (Selectable other in s_all)
        {
            if (ReferenceEquals(other, this) || !other.IsInteractable || Vector2.Dot(other.Place.Middle - from, way) <= 0)
            {
                continue;
            }
            Vector2 to = other.NearestPoint(from) - from;

            // near ones win, and those straight ahead over those to the side
            float score = Math.Max(Vector2.Dot(to, way), 1) / Math.Max(to.LengthSquared(), 1);
            if (score > bestScore)
            {
                (best, bestScore) = (other, score);
            }
        }
        return best;
    }

    /// <summary>The control in a branch that lies nearest to this one and can be used, or null.</summary>
    public Selectable? FindNearest(Transform branch)
    {
        Vector2 from = Place.Middle;
        return s_all.Where(other => other.IsInteractable && other.Transform.IsChildOf(branch)).MinBy(other => Vector2.DistanceSquared(from, other.NearestPoint(from)));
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
        IsSelected = EventSystem.Current?.SelectedObject == SceneObject;
        m_shown = null;                                                     // what was shown before the control woke up is not known to it
        Refresh();
    }

    protected internal override void OnDisable()
    {
        s_all.Remove(this);
        m_isPressed = m_isInside = IsSelected = false;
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
        ShowsSelection = false;
    }

    /// <summary>The control's middle and half its size, in the canvas's pixels.</summary>
    private (Vector2 Middle, Vector2 Half) Place
    {
        get
        {
            var element = Transform as RectTransform;
            Vector3 middle = Transform.TransformPoint(element is null ? default : new Vector3(element.Rect.Centre, 0));
            return (new Vector2(middle.X, middle.Y), element is null ? default : element.Rect.Size / 2 * Transform.LossyScale.X);
        }
    }

    private Vector2 NearestPoint(Vector2 from)
    {
        (Vector2 middle, Vector2 half) = Place;
        return Vector2.Clamp(from, middle - half, middle + half);
    }

    private void ShowRing() => Ring.OrNull()?.SetActive(IsSelected && ShowsSelection);

    private void Refresh()
    {
        ShowRing();
        // a group that is switched off while it fades looks as before
        SelectionState state = !Interactable ? SelectionState.Disabled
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
