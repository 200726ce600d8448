/*
 * Adapts the interface's own events to the delegate shape that ExecuteEvents takes, one delegate
 * for each handler interface. QXInputModule passes the scroll, tab and tooltip ones to
 * SendToTarget along with the event data.
 */
namespace Corvane.Input.Navigation;

/// <summary>The game's own events of the interface, beside those of the engine.</summary>
public static class EventHandlers
{
    /// <summary>
    /// The data must be a ScrollEventData, or the cast throws; the tab and tooltip delegates take
    /// any BaseEventData.
    /// </summary>
    public static readonly Action<IScrollUpHandler, BaseEventData> ScrollUpHandler = (handler, data) => handler.OnScrollUp((ScrollEventData)data);
    public static readonly Action<IScrollDownHandler, BaseEventData> ScrollDownHandler = (handler, data) => handler.OnScrollDown((ScrollEventData)data);
    public static readonly Action<ITabNextHandler, BaseEventData> TabNextHandler = (handler, data) => handler.OnTabNext(data);
    public static readonly Action<ITabPreviousHandler, BaseEventData> TabPreviousHandler = (handler, data) => handler.OnTabPrevious(data);
    public static readonly Action<ITooltipToggleHandler, BaseEventData> TooltipToggleHandler = (handler, data) => handler.OnTooltipToggle(data);
    public static readonly Action<ILastInputTypeUpdateHandler, BaseEventData> LastInputTypeUpdateHandler =
        (handler, data) => handler.OnLastInputTypeUpdate((LastInputTypeUpdateEventData)data);
}
