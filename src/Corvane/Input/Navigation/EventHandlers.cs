namespace Corvane.Input;

/// <summary>Tells how far something under the software cursor is to scroll.</summary>
public sealed class ScrollEventData(EventSystem eventSystem, float delta) : BaseEventData(eventSystem)
{
    public float Delta { get; } = delta;
}

/// <summary>Tells which kind of device the player uses from now on.</summary>
public sealed class LastInputTypeUpdateEventData(EventSystem eventSystem, InputType newInputType) : BaseEventData(eventSystem)
{
    public InputType NewInputType { get; } = newInputType;
}

public interface IScrollUpHandler { void OnScrollUp(ScrollEventData eventData); }

public interface IScrollDownHandler { void OnScrollDown(ScrollEventData eventData); }

public interface ITabNextHandler { void OnTabNext(BaseEventData eventData); }

public interface ITabPreviousHandler { void OnTabPrevious(BaseEventData eventData); }

public interface ITooltipToggleHandler { void OnTooltipToggle(BaseEventData eventData); }

/// <summary>Hears when the player changes to another kind of device.</summary>
public interface ILastInputTypeUpdateHandler { void OnLastInputTypeUpdate(LastInputTypeUpdateEventData eventData); }

/// <summary>The game's own events of the interface, beside those of the engine.</summary>
public static class EventHandlers
{
    public static readonly Action<IScrollUpHandler, BaseEventData> ScrollUpHandler = (handler, data) => handler.OnScrollUp((ScrollEventData)data);
    public static readonly Action<IScrollDownHandler, BaseEventData> ScrollDownHandler = (handler, data) => handler.OnScrollDown((ScrollEventData)data);
    public static readonly Action<ITabNextHandler, BaseEventData> TabNextHandler = (handler, data) => handler.OnTabNext(data);
    public static readonly Action<ITabPreviousHandler, BaseEventData> TabPreviousHandler = (handler, data) => handler.OnTabPrevious(data);
    public static readonly Action<ITooltipToggleHandler, BaseEventData> TooltipToggleHandler = (handler, data) => handler.OnTooltipToggle(data);
    public static readonly Action<ILastInputTypeUpdateHandler, BaseEventData> LastInputTypeUpdateHandler =
        (handler, data) => handler.OnLastInputTypeUpdate((LastInputTypeUpdateEventData)data);
}
