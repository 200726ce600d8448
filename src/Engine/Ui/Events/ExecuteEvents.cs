/*
 * Delivers interface events to components, found by the handler interface they implement. A caller
 * passes an object, an event record and one of the delegates below, whose first type argument
 * decides which interface is looked for. Send tells the handlers on one object; SendUp first
 * climbs the parents with FindHandlerUp and then uses Send on the object it found.
 */
namespace Engine;

/// <summary>Brings events to the components that handle them.</summary>
public static class ExecuteEvents
{
    /// <summary>
    /// All delegates take the base record so that Send needs only one signature. Those that cast
    /// throw when given the wrong kind of record; inside Send that ends up in the log, not with the
    /// caller.
    /// </summary>
    public static readonly Action<IPointerEnterHandler, BaseEventData> PointerEnter = (handler, data) => handler.OnPointerEnter((PointerEventData)data);
    public static readonly Action<IPointerExitHandler, BaseEventData> PointerExit = (handler, data) => handler.OnPointerExit((PointerEventData)data);
    public static readonly Action<IPointerDownHandler, BaseEventData> PointerDown = (handler, data) => handler.OnPointerDown((PointerEventData)data);
    public static readonly Action<IPointerUpHandler, BaseEventData> PointerUp = (handler, data) => handler.OnPointerUp((PointerEventData)data);
    public static readonly Action<IPointerClickHandler, BaseEventData> PointerClick = (handler, data) => handler.OnPointerClick((PointerEventData)data);
    public static readonly Action<IInitializePotentialDragHandler, BaseEventData> InitializePotentialDrag = (handler, data) => handler.OnInitializePotentialDrag((PointerEventData)data);
    public static readonly Action<IBeginDragHandler, BaseEventData> BeginDrag = (handler, data) => handler.OnBeginDrag((PointerEventData)data);
    public static readonly Action<IDragHandler, BaseEventData> Drag = (handler, data) => handler.OnDrag((PointerEventData)data);
    public static readonly Action<IEndDragHandler, BaseEventData> EndDrag = (handler, data) => handler.OnEndDrag((PointerEventData)data);
    public static readonly Action<IDropHandler, BaseEventData> Drop = (handler, data) => handler.OnDrop((PointerEventData)data);
    public static readonly Action<IScrollHandler, BaseEventData> Scroll = (handler, data) => handler.OnScroll((PointerEventData)data);
    public static readonly Action<ISelectHandler, BaseEventData> Select = (handler, data) => handler.OnSelect(data);
    public static readonly Action<IDeselectHandler, BaseEventData> Deselect = (handler, data) => handler.OnDeselect(data);
    public static readonly Action<IUpdateSelectedHandler, BaseEventData> UpdateSelected = (handler, data) => handler.OnUpdateSelected(data);
    public static readonly Action<IMoveHandler, BaseEventData> Move = (handler, data) => handler.OnMove((AxisEventData)data);
    public static readonly Action<ISubmitHandler, BaseEventData> Submit = (handler, data) => handler.OnSubmit(data);
    public static readonly Action<ICancelHandler, BaseEventData> Cancel = (handler, data) => handler.OnCancel(data);

    /// <summary>Tells all handlers on an object; true when there is one.</summary>
    public static bool Send<T>(SceneObject? target, BaseEventData data, Action<T, BaseEventData> call) where T : class
    {
        // A target that OrNull turns into null, or one that is inactive in the hierarchy, hears
        // nothing.
        if (target.OrNull() is not { ActiveInHierarchy: true } sceneObject)
        {
            return false;
        }
        // The loop runs over a list of its own, so a handler that adds or removes components does
        // not disturb it.
        List<T> handlers = Pool<T>.Take();
        sceneObject.GetComponents(handlers);
        bool heard = false;
        foreach (T handler in handlers)
        {
            // Tested right before each call, so a handler that an earlier one has disabled is
            // passed over.
            if (handler is Component { IsActiveAndEnabled: true } component)
            {
                // Set before the call: a handler that throws still counts as having heard the
                // event.
                heard = true;
                // Caught for each handler alone, so a failing one neither keeps the others from
                // hearing nor stops the list from going back to the pool.
                try
                {
                    call(handler, data);
                }
                catch (Exception failure)
                {
                    Log.Exception(failure, component, typeof(T).Name);
                }
            }
        }
        Pool<T>.Return(handlers);
        return heard;
    }

    /// <summary>Tells the nearest object at or above this one that handles the event, and returns it.</summary>
    public static SceneObject? SendUp<T>(SceneObject? from, BaseEventData data, Action<T, BaseEventData> call) where T : class
    {
        SceneObject? handler = FindHandlerUp<T>(from);
        // Send also asks for ActiveInHierarchy, so the result can be null although a handler was
        // found; the climb does not go on from there.
        return handler is not null && Send(handler, data, call) ? handler : null;
    }

    /// <summary>The nearest object at or above this one that handles an event, or null.</summary>
    public static SceneObject? FindHandlerUp<T>(SceneObject? from) where T : class
    {
        // From a label under a button that handles clicks, the first round finds nothing on the
        // label, and the second returns the button. Past the topmost parent the loop ends with
        // null.
        for (SceneObject? o = from.OrNull(); o is not null; o = o.Transform.Parent?.SceneObject)
        {
            foreach (Component component in o.Components)
            {
                // The same test as in Send: an object whose handlers are all disabled is skipped,
                // and its parent gets the chance.
                if (component is T && component.IsActiveAndEnabled)
                {
                    return o;
                }
            }
        }
        return null;
    }
}
