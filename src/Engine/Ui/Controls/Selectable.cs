namespace Engine;

/// <summary>A control that can be selected, pressed and switched off.</summary>
public class Selectable : Component, IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler, ISelectHandler, IDeselectHandler, IMoveHandler
{
    private static readonly List<Selectable> s_all = [];

    private bool m_isShown;

    public enum SelectionState { Normal, Highlighted, Pressed, Disabled }

    /// <summary>All controls that are awake, in the order in which they came.</summary>
    public static ListView<Selectable> All => new(s_all);

    /// <summary>Leads the selection on from a control; the game sets it.</summary>
    public static Action<Selectable, MoveDirection>? Navigate { get; set; }

    /// <summary>Whether the control reacts; groups above it may forbid that too.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                OnInteractableChanged();
                Refresh();
            }
        }
    } = true;

    /// <summary>Neighbours that differ from those that lie nearest.</summary>
    public Selectable? Up { get; set; }

    public Selectable? Down { get; set; }

    public Selectable? Left { get; set; }

    public Selectable? Right { get; set; }

    public bool IsSelected { get; private set; }

    public bool IsPointerDown { get; private set; }

    public bool IsPointerInside { get; private set; }

    /// <summary>How the control looks at the moment.</summary>
    public SelectionState CurrentSelectionState { get; private set; }

    /// <summary>Whether the control and all groups above it react.</summary>
    public bool IsInteractable => Interactable && GroupsAllowInteraction;

    /// <summary>Whether only pointers and fingers are meant to reach the control.</summary>
    public virtual bool IsForPointersOnly => false;

    public bool GroupsAllowInteraction => CanvasGroup.Allows(SceneObject, static group => group.Interactable);

    /// <summary>Selects the control.</summary>
    public void Select() => EventSystem.Current?.SetSelected(SceneObject);

    public virtual void OnPointerDown(PointerEventData eventData)
    {
        IsPointerDown = true;
        if (IsInteractable)
        {
            eventData.EventSystem.SetSelected(SceneObject, eventData);
        }
        Refresh();
    }

    public virtual void OnPointerUp(PointerEventData eventData)
    {
        IsPointerDown = false;
        Refresh();
    }

    public virtual void OnPointerEnter(PointerEventData eventData)
    {
        IsPointerInside = true;
        Refresh();
    }

    public virtual void OnPointerExit(PointerEventData eventData)
    {
        IsPointerInside = false;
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

    public virtual void OnMove(AxisEventData eventData) => Navigate?.Invoke(this, eventData.MoveDirection);

    protected internal override void OnEnable()
    {
        s_all.Add(this);
        IsSelected = EventSystem.Current?.SelectedObject == SceneObject;
        m_isShown = false;                                                  // what was shown before the control woke up is not known to it
        Refresh();
    }

    protected internal override void OnDisable()
    {
        s_all.Remove(this);
        IsPointerDown = IsPointerInside = IsSelected = false;
    }

    /// <summary>Comes when the control is to look different; at once when it has just woken up.</summary>
    protected virtual void DoStateTransition(SelectionState state, bool instant) { }

    protected virtual void OnInteractableChanged() { }

    internal static void Reset()
    {
        s_all.Clear();
        Navigate = null;
    }

    private void Refresh()
    {
        // a group that is switched off while it fades looks as before
        SelectionState state = !Interactable ? SelectionState.Disabled
            : IsPointerDown && IsPointerInside ? SelectionState.Pressed
            : IsSelected || IsPointerInside ? SelectionState.Highlighted
            : SelectionState.Normal;
        if (state != CurrentSelectionState || !m_isShown)
        {
            (CurrentSelectionState, bool instant) = (state, !m_isShown);
            m_isShown = true;
            DoStateTransition(state, instant);
        }
    }
}
