using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Sources;
using SDL;
using Tarvo.Enums;

namespace Corvane.Input.Navigation;

/// <summary>
/// Leads fingers, mouse, keys and gamepads through the menus. It owns everything that reads the player's devices, and remembers what was
/// selected, so that keys still have a place to go on from after the mouse was used.
/// </summary>
public sealed class QXInputModule : PointerInputModule, ILastInputTypeUpdateHandler
{
    /// <summary>Two presses in this time are a double click.</summary>
    private const double DoubleClickSeconds = 0.3;

    private const int CursorId = -4;

    private static QXInputModule? s_current;

    private readonly List<(GameInput GameInput, Action<float> Callback)> m_subscriptions = [];
    private bool m_releaseMouseOnLoseFocus;
    private readonly bool m_enableNavigationHold;
    private readonly GameInput m_submitNavigationInput;
    private readonly GameInput m_backNavigationInput;
    private readonly GameInput m_leftNavigationInput;
    private readonly GameInput m_rightNavigationInput;
    private readonly GameInput m_upNavigationInput;
    private readonly GameInput m_downNavigationInput;
    private GameInput m_scrollUpInput;
    private GameInput m_scrollDownInput;
    private GameInput m_tabNextInput;
    private GameInput m_tabPreviousInput;
    private GameInput m_tooltipToggleInput;
    private CursorBase? m_cursor;
    private readonly ControlMapping m_controlMap = null!;
    private readonly float m_controllerConnectionPollingRateInSeconds = 3;
    private readonly BaseInputMonitor[] m_inputMonitors = [];
    private readonly InputType[] m_inputTypesThatEnforceSelectionControl = [];
    private SceneObject? m_lastKnownSelectedSceneObject;
    private SceneObject? m_cursorTarget;
    private bool m_doesLastInputTypeRequireSelection;
    private BaseEventData? m_frameData;

    /// <summary>Where the selection goes on while it is held there: one way to the side, and one up or down, as a stick at a slant has both.</summary>
    private Vector2 m_heldWays;

    /// <summary>Comes when a module ends.</summary>
    public static FastAction? OnShutdown { get; set; }

    /// <summary>The module of the running game, or null.</summary>
    [AliveOrNull]
    public static QXInputModule? Current => s_current.OrNull();

    /// <summary>Knows which sprites show the controls of the device at hand.</summary>
    public GlyphLookupSystem GlyphLookupSystem { get; } = new();

    public BaseControllerProvider? ControllerProvider { get; private set; }

    /// <summary>What lies under the mouse.</summary>
    public SceneObject? CurrentFocusedSceneObject { get; private set; }

    public bool HardwareCursorVisibility
    {
        get;
        set
        {
            field = value;
            _ = value ? SDL3.SDL_ShowCursor() : SDL3.SDL_HideCursor();
        }
    } = true;

    private bool IsCursorVisible => m_cursor.OrNull() is { CursorVisible: true };

    /// <summary>What navigation acts on: the selection, or what was selected last.</summary>
    private SceneObject? NavigationTarget => EventSystem!.SelectedObject.OrNull() ?? m_lastKnownSelectedSceneObject.OrNull();

    public T? GetInputMonitor<T>() where T : BaseInputMonitor
    {
        foreach (BaseInputMonitor monitor in m_inputMonitors)
        {
            if (monitor is T wanted)
            {
                return wanted;
            }
        }
        return null;
    }

    /// <summary>Whether a menu needs a selection for this kind of device.</summary>
    public bool DoesInputTypeRequireSelection(InputType inputType) => m_inputTypesThatEnforceSelectionControl.Contains(inputType);

    /// <summary>Selects an object, or nothing; the last object is remembered all the same.</summary>
    public void SetSelectedSceneObjectWithMemory(SceneObject? selected, BaseEventData? data = null)
    {
        m_lastKnownSelectedSceneObject = selected.OrNull() ?? m_lastKnownSelectedSceneObject;
        EventSystem!.SetSelected(selected, data);
    }

    public void DeselectObjectIfCurrentlySelected(SceneObject sceneObject, BaseEventData? data = null)
    {
        if (IsObjectSelected(sceneObject))
        {
            EventSystem!.SetSelected(null, data);
        }
    }

    public bool IsObjectSelected(SceneObject sceneObject) =>
        ExecuteEvents.FindHandlerUp<ISelectHandler>(sceneObject) is { } owner && owner == m_lastKnownSelectedSceneObject;

    public override void Process()
    {
        if (!ProcessTouches() && !IsCursorVisible)
        {
            ProcessMouse();
        }
        foreach (BaseInputMonitor monitor in m_inputMonitors)
        {
            monitor.Update();
        }
        if (EventSystem!.SelectedObject is { } selected)
        {
            m_lastKnownSelectedSceneObject = selected;
            ExecuteEvents.Send(selected, m_frameData ??= new BaseEventData(EventSystem), ExecuteEvents.UpdateSelected);
        }
        if (IsCursorVisible)
        {
            ProcessCursor(m_cursor!);
        }
    }

    public override void ActivateModule() => EventSystem!.SetSelected(EventSystem.SelectedObject.OrNull() ?? EventSystem.FirstSelected);

    public override void DeactivateModule() => ClearSelection();

    /// <summary>When a device takes over that needs no selection, nothing stays highlighted; one that needs it goes on where the last one was.</summary>
    public void OnLastInputTypeUpdate(LastInputTypeUpdateEventData eventData)
    {
        bool requires = DoesInputTypeRequireSelection(eventData.NewInputType);
        if (requires != m_doesLastInputTypeRequireSelection)
        {
            EventSystem!.SetSelected(requires ? NavigationTarget : null);
        }
        m_doesLastInputTypeRequireSelection = requires;
    }

    protected override void Awake()
    {
        s_current = this;
        if (m_inputTypesThatEnforceSelectionControl.Length > 0)
        {
            ControlMapping.RegisterEventHandler(SceneObject);
        }
        ControllerProvider = new EngineControllerNameProvider(m_controllerConnectionPollingRateInSeconds);
        ControllerProvider.Initialise();
        foreach (BaseInputMonitor monitor in m_inputMonitors)
        {
            monitor.Initialise(ControllerProvider, m_controlMap, GlyphLookupSystem);
        }
    }

    protected override void OnEnable()
    {
        Subscribe(m_submitNavigationInput, OnSubmit);
        Subscribe(m_backNavigationInput, OnBack);
        SubscribeDirection(m_leftNavigationInput, -Vector2.UnitX);
        SubscribeDirection(m_rightNavigationInput, Vector2.UnitX);
        SubscribeDirection(m_upNavigationInput, Vector2.UnitY);
        SubscribeDirection(m_downNavigationInput, -Vector2.UnitY);
        foreach (InputTrigger trigger in new[] { InputTrigger.Down, InputTrigger.Held })
        {
            Subscribe(m_scrollUpInput, OnScrollUp, trigger);
            Subscribe(m_scrollDownInput, OnScrollDown, trigger);
        }
        Subscribe(m_tabNextInput, _ => SendToTarget(new BaseEventData(EventSystem!), EventHandlers.TabNextHandler));
        Subscribe(m_tabPreviousInput, _ => SendToTarget(new BaseEventData(EventSystem!), EventHandlers.TabPreviousHandler));
        Subscribe(m_tooltipToggleInput, _ => SendToTarget(new BaseEventData(EventSystem!), EventHandlers.TooltipToggleHandler));
    }

    protected override void OnDisable()
    {
        foreach ((GameInput gameInput, Action<float> callback) in m_subscriptions)
        {
            ControlMapping.Unsubscribe(gameInput, callback);
        }
        m_subscriptions.Clear();
    }

    protected override void OnApplicationFocus(bool focused)
    {
        if (m_releaseMouseOnLoseFocus && !focused && GetPointer(MouseLeftId) is { } mouse)
        {
            (mouse.PointerDrag, mouse.Dragging) = (null, false);
        }
        foreach (BaseInputMonitor monitor in m_inputMonitors)
        {
            monitor.ApplicationFocus(focused);
        }
    }

    protected override void OnDestroy()
    {
        OnShutdown.Invoke();
        foreach (BaseInputMonitor monitor in m_inputMonitors)
        {
            monitor.Shutdown();
        }
        ControllerProvider?.Shutdown();
        ControllerProvider = null;
        ControlMapping.UnregisterEventHandler(SceneObject);
    }

    private bool ProcessTouches()
    {
        IReadOnlyList<Touch> touches = Engine.Input.Touches;
        for (int i = 0; i < touches.Count; i++)
        {
            if (touches[i].Type == TouchType.Indirect)
            {
                continue;
            }
            PointerEventData pointer = GetTouchPointer(touches[i], out bool pressed, out bool released);
            ProcessPress(pointer, pressed, released, isTouch: true);
            if (released)
            {
                RemovePointer(pointer);
            }
            else
            {
                ProcessMove(pointer);
                ProcessDrag(pointer);
            }
        }
        return touches.Count > 0;
    }

    /// <summary>
    /// Where the mouse is, and its wheel. Only its left button leads the interface, and while it is held it is a touch. The others are controls of the game like any key, and
    /// neither steer nor press what lies under them.
    /// </summary>
    private void ProcessMouse()
    {
        PointerEventData mouse = GetMousePointer(MouseLeftId);
        CurrentFocusedSceneObject = mouse.CurrentRaycast;
        ProcessMove(mouse);
        if (mouse.ScrollDelta != default)
        {
            ExecuteEvents.SendUp(mouse.CurrentRaycast, mouse, ExecuteEvents.Scroll);
        }
    }

    private void ProcessCursor(CursorBase cursor)
    {
        PointerEventData pointer = GetMousePointer(CursorId);
        Vector2 position = cursor.Process();
        (pointer.Delta, pointer.Position) = (position - pointer.Position, position);
        m_cursorTarget = CurrentFocusedSceneObject = pointer.CurrentRaycast = EventSystem.Raycast(position);
        ProcessPress(pointer, cursor.ButtonDown, cursor.ButtonUp, isTouch: false);
        ProcessMove(pointer);
        ProcessDrag(pointer);
        cursor.PostProcess();
    }

    private void ProcessPress(PointerEventData pointer, bool pressed, bool released, bool isTouch)
    {
        if (pressed)
        {
            Press(pointer, isTouch);
        }
        if (released)
        {
            Release(pointer);
            if (isTouch)
            {
                // a lifted finger is nowhere
                ExitAndEnter(pointer, null);
            }
        }
    }

    private void Press(PointerEventData pointer, bool isTouch)
    {
        SceneObject? under = pointer.CurrentRaycast;
        (pointer.EligibleForClick, pointer.Delta, pointer.Dragging, pointer.UseDragThreshold) = (true, default, false, true);
        (pointer.PressPosition, pointer.PressRaycast) = (pointer.Position, under);
        DeselectIfChanged(under, pointer);
        if (isTouch)
        {
            ExitAndEnter(pointer, under);
        }
        SceneObject? taken = ExecuteEvents.SendUp(under, pointer, ExecuteEvents.PointerDown) ?? ExecuteEvents.FindHandlerUp<IPointerClickHandler>(under);
        bool isAgain = taken != null && taken == pointer.PointerPress && Time.UnscaledNow - pointer.ClickTime < DoubleClickSeconds;
        pointer.ClickCount = isAgain ? pointer.ClickCount + 1 : 1;
        (pointer.PointerPress, pointer.RawPointerPress, pointer.ClickTime) = (taken, under, Time.UnscaledNow);
        pointer.PointerDrag = ExecuteEvents.FindHandlerUp<IDragHandler>(under);
        ExecuteEvents.Send(pointer.PointerDrag, pointer, ExecuteEvents.InitializePotentialDrag);
    }

    private static void Release(PointerEventData pointer)
    {
        SceneObject? under = pointer.CurrentRaycast;
        ExecuteEvents.Send(pointer.PointerPress, pointer, ExecuteEvents.PointerUp);
        if (pointer.EligibleForClick && pointer.PointerPress.OrNull() is { } pressed && ExecuteEvents.FindHandlerUp<IPointerClickHandler>(under) == pressed)
        {
            ExecuteEvents.Send(pressed, pointer, ExecuteEvents.PointerClick);
        }
        else if (pointer.PointerDrag != null && pointer.Dragging)
        {
            ExecuteEvents.SendUp(under, pointer, ExecuteEvents.Drop);
        }
        (pointer.EligibleForClick, pointer.RawPointerPress) = (false, null);
        if (pointer.PointerDrag != null && pointer.Dragging)
        {
            ExecuteEvents.Send(pointer.PointerDrag, pointer, ExecuteEvents.EndDrag);
        }
        (pointer.Dragging, pointer.PointerDrag) = (false, null);
    }

    private void Subscribe(GameInput gameInput, Action<float> callback, InputTrigger trigger = InputTrigger.Down)
    {
        if (gameInput != 0)
        {
            ControlMapping.Subscribe(gameInput, callback, trigger);
            m_subscriptions.Add((gameInput, callback));
        }
    }

    /// <summary>
    /// Moves the selection on a press and, if wanted, again and again while the same direction is held. A press that came before there was
    /// anything to select, such as steering over the finish line, moves nothing later either. A button of the race that was tapped is nothing to select.
    /// </summary>
    private void SubscribeDirection(GameInput gameInput, Vector2 direction)
    {
        Subscribe(gameInput, value =>
        {
            bool isInMenu = ValidForNavigationEvent() && NavigationTarget!.GetComponent<Selectable>() is not { IsForPointersOnly: true };
            m_heldWays = (m_heldWays * (Vector2.One - Vector2.Abs(direction))) + (isInMenu ? direction : default);
            Move(direction * Math.Abs(value));
        });
        if (m_enableNavigationHold)
        {
            Subscribe(gameInput, value =>
            {
                if (Vector2.Dot(m_heldWays, direction) > 0)
                {
                    Move(direction * Math.Abs(value));
                }
            }, InputTrigger.Held);
        }
    }

    private bool ValidForNavigationEvent() =>
        EventSystem!.SendNavigationEvents && NavigationTarget != null && !(IsCursorVisible && m_cursor!.IsInputBlocked);

    private void Move(Vector2 way)
    {
        if (ValidForNavigationEvent())
        {
            ExecuteEvents.Send(NavigationTarget, GetAxisData(way, 0), ExecuteEvents.Move);
        }
    }

    private void OnSubmit(float value)
    {
        if (ValidForNavigationEvent())
        {
            ExecuteEvents.Send(NavigationTarget, new BaseEventData(EventSystem!), ExecuteEvents.Submit);
        }
    }

    private void OnBack(float value)
    {
        if (ValidForNavigationEvent())
        {
            ExecuteEvents.Send(EventSystem!.SelectedObject, new BaseEventData(EventSystem), ExecuteEvents.Cancel);
        }
    }

    private void OnScrollUp(float value) => SendToTarget(new ScrollEventData(EventSystem!, value), EventHandlers.ScrollUpHandler);

    private void OnScrollDown(float value) => SendToTarget(new ScrollEventData(EventSystem!, value), EventHandlers.ScrollDownHandler);

    /// <summary>What scrolls, turns pages and explains things concerns what lies under the cursor, or else what is selected.</summary>
    private void SendToTarget<T>(BaseEventData data, Action<T, BaseEventData> call) where T : class =>
        ExecuteEvents.SendUp(IsCursorVisible ? m_cursorTarget : EventSystem!.SelectedObject, data, call);
}
