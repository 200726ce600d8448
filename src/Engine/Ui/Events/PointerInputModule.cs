namespace Engine;

/// <summary>An input module that follows fingers and the mouse over the interface.</summary>
public abstract class PointerInputModule : BaseInputModule
{
    public const int MouseLeftId = -1;

    private readonly Dictionary<int, PointerEventData> m_pointers = [];

    /// <summary>The record of a finger, brought up to date for this frame.</summary>
    protected PointerEventData GetTouchPointer(in Touch touch, out bool pressed, out bool released)
    {
        bool created = !m_pointers.TryGetValue(touch.FingerId, out PointerEventData? known);
        PointerEventData pointer = known ?? AddPointer(touch.FingerId);
        pressed = created || touch.Phase == TouchPhase.Began;
        released = touch.Phase is TouchPhase.Ended or TouchPhase.Canceled;
        pointer.Delta = created ? default : touch.Position - pointer.Position;
        pointer.Position = touch.Position;
        pointer.CurrentRaycast = touch.Phase == TouchPhase.Canceled ? null : EventSystem.Raycast(touch.Position);
        return pointer;
    }

    /// <summary>The record of the mouse, or of another cursor with a number of its own, brought up to date for this frame.</summary>
    protected PointerEventData GetMousePointer(int id)
    {
        bool created = !m_pointers.TryGetValue(id, out PointerEventData? known);
        PointerEventData pointer = known ?? AddPointer(id);
        pointer.Delta = created ? default : Input.MousePosition - pointer.Position;
        pointer.Position = Input.MousePosition;
        pointer.ScrollDelta = Input.ScrollDelta;
        pointer.CurrentRaycast = EventSystem.Raycast(pointer.Position);
        return pointer;
    }

    protected PointerEventData? GetPointer(int id) => m_pointers.GetValueOrDefault(id);

    protected void RemovePointer(PointerEventData pointer) => m_pointers.Remove(pointer.PointerId);

    /// <summary>Lets every pointer leave what it is over, and selects nothing.</summary>
    protected void ClearSelection()
    {
        foreach (PointerEventData pointer in m_pointers.Values)
        {
            ExitAndEnter(pointer, null);
        }
        m_pointers.Clear();
        EventSystem?.SetSelected(null);
    }

    protected void ProcessMove(PointerEventData pointer) => ExitAndEnter(pointer, pointer.CurrentRaycast);

    protected void ProcessDrag(PointerEventData pointer)
    {
        if (pointer.PointerDrag.OrNull() is not { } target || pointer.Delta == default)
        {
            return;
        }
        float threshold = EventSystem!.DragThreshold;
        if (!pointer.Dragging && (!pointer.UseDragThreshold || Vector2.DistanceSquared(pointer.PressPosition, pointer.Position) >= threshold * threshold))
        {
            ExecuteEvents.Send(target, pointer, ExecuteEvents.BeginDrag);
            pointer.Dragging = true;
        }
        if (!pointer.Dragging)
        {
            return;
        }
        if (pointer.PointerPress != target)
        {
            // whoever was pressed is let go without a click
            ExecuteEvents.Send(pointer.PointerPress, pointer, ExecuteEvents.PointerUp);
            (pointer.EligibleForClick, pointer.PointerPress, pointer.RawPointerPress) = (false, null, null);
        }
        ExecuteEvents.Send(target, pointer, ExecuteEvents.Drag);
    }

    /// <summary>Tells all objects that the pointer left, and all that it came to; those that hold both hear nothing.</summary>
    protected void ExitAndEnter(PointerEventData pointer, SceneObject? target)
    {
        for (int i = 0; i < pointer.Hovered.Count;)
        {
            SceneObject hovered = pointer.Hovered[i];
            if (IsAlive(hovered) && target.OrNull()?.Transform.IsChildOf(hovered.Transform) == true)
            {
                i++;
                continue;
            }
            pointer.Hovered.RemoveAt(i);
            ExecuteEvents.Send(hovered, pointer, ExecuteEvents.PointerExit);
        }
        pointer.PointerEnter = target;
        int place = 0;
        for (SceneObject? o = target.OrNull(); o is not null && !pointer.Hovered.Contains(o); o = o.Transform.Parent?.SceneObject)
        {
            pointer.Hovered.Insert(place++, o);
            ExecuteEvents.Send(o, pointer, ExecuteEvents.PointerEnter);
        }
    }

    /// <summary>Pressing something that does not belong to the selection ends the selection.</summary>
    protected void DeselectIfChanged(SceneObject? pressed, BaseEventData data)
    {
        if (ExecuteEvents.FindHandlerUp<ISelectHandler>(pressed) != EventSystem!.SelectedObject)
        {
            EventSystem.SetSelected(null, data);
        }
    }

    /// <summary>A move in the direction of the larger part, if that is beyond the dead zone.</summary>
    protected AxisEventData GetAxisData(Vector2 move, float deadZone) => new(EventSystem!)
    {
        MoveVector = move,
        MoveDirection = move.LengthSquared() <= deadZone * deadZone ? MoveDirection.None
            : Math.Abs(move.X) > Math.Abs(move.Y) ? move.X > 0 ? MoveDirection.Right : MoveDirection.Left
            : move.Y > 0 ? MoveDirection.Up : MoveDirection.Down,
    };

    private PointerEventData AddPointer(int id) => m_pointers[id] = new PointerEventData(EventSystem!, id);
}
