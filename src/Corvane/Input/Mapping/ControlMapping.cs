/*
 * Takes the events of buttons, axes, swipes, touches and the pointer and hands them to callbacks
 * kept in static tables by game input and gamepad. The Initialise methods attach the private On...
 * methods to a device's events and the Shutdown methods detach them; those private methods all end
 * in Handle, which refuses or delivers. Handle also tracks the device used last, and delivers
 * nothing while that is Unsupported. Subscribing needs no instance, but the marks for inputs heard
 * in a frame belong to the instance, and ClearFrameInputs has to wipe them before the next frame.
 */
using Corvane.Input.Navigation;
using Corvane.Input.Processors;
using Tarvo.Enums;

namespace Corvane.Input.Mapping;

/// <summary>
/// The hub of all input: menus, steering and power-ups subscribe to game inputs here, and whatever device the player uses reaches them
/// as the same few events. Each game input is heard once a frame.
/// </summary>
public sealed class ControlMapping : ControlMap
{
    /// <summary>Stands for whichever device an input comes from.</summary>
    public const int AnyJoystick = -1;

    /// <summary>Who changes to a gamepad pushes its stick further than this. Worn ones never come to rest, and would hide the pointer of a mouse that is used beside them.</summary>
    private const float LeastPush = 0.25f;

    private static readonly InputListeners<Vector2> s_onPointer = new();
    private static readonly InputListeners<float> s_onScrollWheel = new();
    private static readonly InputListeners<Vector2> s_onTap = new();
    private static readonly InputListeners<Vector2> s_onTouch = new();
    private static readonly InputListeners<Vector2> s_onTouchRelease = new();
    private static readonly InputListeners<IReadOnlyList<Vector2>> s_onMultiTouch = new();
    private static readonly InputListeners<Vector2> s_onMultiTouchRelease = new();
    private static readonly InputListeners<Vector2> s_onVectorisedGameInput = new();
    private static readonly InputListeners<float> s_onButtonsHeld = new();
    private static readonly InputListeners<float> s_onButtonsDown = new();
    private static readonly InputListeners<float> s_onButtonsUp = new();
    private static readonly InputListeners<float> s_onAxis = new();
    private static readonly InputListeners<float> s_onAxisStart = new();
    private static readonly InputListeners<float> s_onAxisEnd = new();
    private static readonly InputListeners<float> s_onSwipe = new();

    /// <summary>
    /// Unsubscribe and Shutdown walk this array, so a new float table must be listed here or its
    /// callbacks stay behind. Static fields are set in the order of the text: the array has to
    /// stand below the tables it names, or it would hold nulls.
    /// </summary>
    private static readonly InputListeners<float>[] s_floatListeners =
        [s_onButtonsHeld, s_onButtonsDown, s_onButtonsUp, s_onAxis, s_onAxisStart, s_onAxisEnd, s_onSwipe, s_onScrollWheel];
    /// <summary>
    /// Subscribe walks this one too, so a table listed here is filled, emptied and cleared with no
    /// further change.
    /// </summary>
    private static readonly InputListeners<Vector2>[] s_vectorListeners =
        [s_onPointer, s_onTap, s_onTouch, s_onTouchRelease, s_onMultiTouchRelease, s_onVectorisedGameInput];

    private static readonly List<SceneObject> s_eventHandlers = [];
    /// <summary>
    /// An empty set means no restriction; Handle looks into it only when it holds something.
    /// </summary>
    private static readonly HashSet<GameInput> s_exclusiveGameInputs = [];

    private readonly List<IInputButton> m_buttonProviders = [];
    /// <summary>
    /// Holds game inputs without gamepad or kind of event, so one entry refuses them all until the
    /// frame is cleared.
    /// </summary>
    private readonly List<GameInput> m_frameHandledGameInputs = [];

    /// <summary>Comes when the player changes to another kind of device.</summary>
    public static event Action<InputType>? OnUpdateLastInputType;

    /// <summary>Comes when the player changes to another gamepad, with -1 for anything else.</summary>
    public static event Action<int>? OnUpdateLastJoystickIndex;

    /// <summary>The kind of device that the player used last.</summary>
    public static InputType LastInputType => InputKind;

    /// <summary>The same for graphs that follow it.</summary>
    public static Observable<InputType> InputKind { get; } = new(InputType.Unsupported);

    /// <summary>The gamepad that the player used last, or -1 after anything else.</summary>
    public static int LastJoystickIndex { get; private set; } = AnyJoystick;

    /// <summary>Calls back with the value of a button, key, axis, swipe or wheel.</summary>
    public static void Subscribe(GameInput gameInput, Action<float> callback, InputTrigger trigger, int joystickIndex = AnyJoystick)
    {
        // The gamepad is part of the key. Invoke looks for an entry of the sending gamepad first,
        // so a callback under -1 hears gamepad 2 only while that table has no entry for gamepad 2.
        var key = new GameInputKey(gameInput, joystickIndex);
        switch (trigger)
        {
            // Buttons and axes raise separate events, so each trigger fills a pair of tables and
            // the callback need not know which of the two a binding uses.
            case InputTrigger.Held:
                s_onButtonsHeld.Add(key, callback);
                s_onAxis.Add(key, callback);
                break;
            case InputTrigger.Down:
                s_onButtonsDown.Add(key, callback);
                s_onAxisStart.Add(key, callback);
                break;
            case InputTrigger.Up:
                s_onButtonsUp.Add(key, callback);
                s_onAxisEnd.Add(key, callback);
                break;
            default:
                QXOutput.LogError($"No subscription set for input trigger '{trigger}'.");
                break;
        }
        // Swipes and the wheel have no held, down or up phase, so their callbacks are added
        // whatever the trigger is.
        s_onSwipe.Add(key, callback);
        s_onScrollWheel.Add(key, callback);
    }

    /// <summary>
    /// Takes no trigger and searches every float table: a callback subscribed for both Down and Up
    /// loses both at once. The gamepad must be the one given to Subscribe, as -1 removes only what
    /// was stored under -1.
    /// </summary>
    public static void Unsubscribe(GameInput gameInput, Action<float> callback, int joystickIndex = AnyJoystick)
    {
        foreach (InputListeners<float> listeners in s_floatListeners)
        {
            listeners.Remove(new GameInputKey(gameInput, joystickIndex), callback);
        }
    }

    /// <summary>Calls back with the place of a pointer, tap or touch, or with the direction of a combined input.</summary>
    public static void Subscribe(GameInput gameInput, Action<Vector2> callback, int joystickIndex = AnyJoystick)
    {
        // One callback goes into all six tables, so it can't tell from its argument whether a
        // pointer, a tap or a release called it.
        foreach (InputListeners<Vector2> listeners in s_vectorListeners)
        {
            listeners.Add(new GameInputKey(gameInput, joystickIndex), callback);
        }
    }

    public static void Unsubscribe(GameInput gameInput, Action<Vector2> callback, int joystickIndex = AnyJoystick)
    {
        foreach (InputListeners<Vector2> listeners in s_vectorListeners)
        {
            listeners.Remove(new GameInputKey(gameInput, joystickIndex), callback);
        }
    }

    /// <summary>Calls back with the places of all fingers; the list is valid during the call only.</summary>
    public static void Subscribe(GameInput gameInput, Action<IReadOnlyList<Vector2>> callback, int joystickIndex = AnyJoystick) =>
        s_onMultiTouch.Add(new GameInputKey(gameInput, joystickIndex), callback);

    public static void Unsubscribe(GameInput gameInput, Action<IReadOnlyList<Vector2>> callback, int joystickIndex = AnyJoystick) =>
        s_onMultiTouch.Remove(new GameInputKey(gameInput, joystickIndex), callback);

    /// <summary>Tells an object, or the nearest one above it that cares, whenever the player changes to another kind of device.</summary>
    public static void RegisterEventHandler(SceneObject handler) => s_eventHandlers.Add(handler);

    /// <summary>
    /// The list keeps duplicates and this takes out one entry, so an object registered twice must
    /// be unregistered twice.
    /// </summary>
    public static void UnregisterEventHandler(SceneObject handler) => s_eventHandlers.Remove(handler);

    /// <summary>From now on only exclusive inputs are heard.</summary>
    public static void AddExclusiveInput(GameInput gameInput) => s_exclusiveGameInputs.Add(gameInput);

    public static void AddExclusiveInput(IEnumerable<GameInput> gameInputs) => s_exclusiveGameInputs.UnionWith(gameInputs);

    /// <summary>
    /// The set doesn't count: one removal undoes any number of additions of the same input.
    /// Removing the last entry lets every input be heard again.
    /// </summary>
    public static void RemoveExclusiveInput(GameInput gameInput) => s_exclusiveGameInputs.Remove(gameInput);

    /// <summary>Lets every input be heard again.</summary>
    public static void ClearExclusiveInputs() => s_exclusiveGameInputs.Clear();

    public override void Initialise(IInputButton button) => RegisterButtonProvider(button);

    public override void Initialise(IInputAxis axis)
    {
        axis.AxisHandlers += OnAxis;
        axis.AxisEndHandlers += OnAxisEnd;
        axis.AxisStartHandlers += OnAxisStart;
    }

    public override void Initialise(InputVectorised vectorised) => vectorised.VectorisedGameInputHandlers += OnVectorised;

    public override void Initialise(InputSwipe swipe, InputTouch touch, InputPointer pointer)
    {
        // The last kind starts as Unsupported, on which Handle delivers nothing. Combined inputs
        // and light stick movements never change it themselves, so without this step they would
        // stay unheard until some other input came.
        UpdateLastInputType(InputType.Mouse);
        touch.TapHandlers += OnTap;
        touch.TouchHandlers += OnTouch;
        touch.TouchReleaseHandlers += OnTouchRelease;
        touch.MultiTouchHandlers += OnMultiTouch;
        touch.MultiTouchReleaseHandlers += OnMultiTouchRelease;
        swipe.SwipeHandlers += OnSwipe;
        pointer.PointerHandlers += OnPointer;
        pointer.ScrollWheelHandlers += OnScrollWheel;
    }

    public override void Shutdown(IInputButton button) => UnregisterButtonProvider(button);

    public override void Shutdown(IInputAxis axis)
    {
        axis.AxisHandlers -= OnAxis;
        axis.AxisEndHandlers -= OnAxisEnd;
        axis.AxisStartHandlers -= OnAxisStart;
    }

    public override void Shutdown(InputVectorised vectorised) => vectorised.VectorisedGameInputHandlers -= OnVectorised;

    /// <summary>Ends the hub's work: every subscription is forgotten.</summary>
    public override void Shutdown(InputSwipe swipe, InputTouch touch, InputPointer pointer)
    {
        pointer.ScrollWheelHandlers -= OnScrollWheel;
        pointer.PointerHandlers -= OnPointer;
        swipe.SwipeHandlers -= OnSwipe;
        touch.MultiTouchReleaseHandlers -= OnMultiTouchRelease;
        touch.MultiTouchHandlers -= OnMultiTouch;
        touch.TouchReleaseHandlers -= OnTouchRelease;
        touch.TouchHandlers -= OnTouch;
        touch.TapHandlers -= OnTap;
        // Each pass shortens the list by its last provider, which ends the loop; a foreach would
        // fail because the list changes under it.
        while (m_buttonProviders.Count > 0)
        {
            UnregisterButtonProvider(m_buttonProviders[^1]);
        }
        // The tables are static and outlive this instance, so they must be emptied by hand. The
        // multi-touch table has a type of its own that fits neither array, and is cleared apart.
        Array.ForEach(s_floatListeners, listeners => listeners.Clear());
        Array.ForEach(s_vectorListeners, listeners => listeners.Clear());
        s_onMultiTouch.Clear();
    }

    /// <summary>Hears a further source of button events; one that is known already changes nothing.</summary>
    public void RegisterButtonProvider(IInputButton provider)
    {
        // A second registration would attach the handlers twice, while unregistering detaches them
        // once, so the provider would still be heard afterwards.
        if (m_buttonProviders.Contains(provider))
        {
            return;
        }
        m_buttonProviders.Add(provider);
        provider.ButtonDownHandlers += OnButtonDown;
        provider.ButtonUpHandlers += OnButtonUp;
        provider.ButtonHandlers += OnButtonHeld;
    }

    public void UnregisterButtonProvider(IInputButton provider)
    {
        provider.ButtonDownHandlers -= OnButtonDown;
        provider.ButtonUpHandlers -= OnButtonUp;
        provider.ButtonHandlers -= OnButtonHeld;
        m_buttonProviders.Remove(provider);
    }

    /// <summary>
    /// Until this runs, every input marked in the frame stays refused, so it has to be called once
    /// between frames.
    /// </summary>
    public override void ClearFrameInputs() => m_frameHandledGameInputs.Clear();

    /// <summary>Whether the game input was heard in this frame already; from now on it was.</summary>
    public bool CheckHandledInputThisFrame(GameInput gameInput)
    {
        // Asking also marks, so a caller that only wants to look uses up the input. If Down of an
        // input comes first, Held of the same input is refused in that frame, even from another
        // gamepad.
        if (m_frameHandledGameInputs.Contains(gameInput))
        {
            return true;
        }
        m_frameHandledGameInputs.Add(gameInput);
        return false;
    }

    public void UpdateLastInputType(InputType inputType)
    {
        if (inputType == LastInputType)
        {
            return;
        }
        // A blocked kind is stored as Unsupported, which makes Handle hold back what follows. The
        // value is set before anyone is told, so that listeners who read LastInputType find the
        // new one.
        InputKind.Assign(IsInputTypeBlocked(inputType) ? InputType.Unsupported : inputType);
        if (EventSystem.Current is { } eventSystem)
        {
            // Walks a copy, because a handler may register or unregister objects while it is being
            // told.
            foreach (SceneObject handler in s_eventHandlers.ToArray())
            {
                ExecuteEvents.SendUp(handler, new LastInputTypeUpdateEventData(eventSystem, LastInputType), EventHandlers.LastInputTypeUpdateHandler);
            }
        }
        OnUpdateLastInputType?.Invoke(LastInputType);
    }

    public static void UpdateLastJoystickIndex(int joystickIndex)
    {
        // Only a real change is reported, and the index is stored first so that listeners read the
        // new one.
        if (joystickIndex != LastJoystickIndex)
        {
            LastJoystickIndex = joystickIndex;
            OnUpdateLastJoystickIndex?.Invoke(joystickIndex);
        }
    }

    /// <summary>Whoever holds an input that is switched off hears that it was let go.</summary>
    protected override void NotifyInputDisabledUpdated(GameInput gameInput, bool disabled)
    {
        if (disabled)
        {
            // Subscribing for Up puts a callback into both tables; Union merges the two, so it is
            // called once. The copy lets a callback subscribe or unsubscribe meanwhile. Callbacks
            // are called directly, since Handle refuses a disabled input, and those of every
            // gamepad are told.
            foreach (Action<float> holder in s_onButtonsUp.AllOf(gameInput).Union(s_onAxisEnd.AllOf(gameInput)).ToArray())
            {
                holder(0);
            }
        }
        base.NotifyInputDisabledUpdated(gameInput, disabled);
    }

    private void OnButtonHeld(int joystickIndex, GameInput gameInput, float value, InputType inputType) => Handle(s_onButtonsHeld, gameInput, value, joystickIndex, inputType);

    private void OnButtonDown(int joystickIndex, GameInput gameInput, float value, InputType inputType) => Handle(s_onButtonsDown, gameInput, value, joystickIndex, inputType);

    private void OnButtonUp(int joystickIndex, GameInput gameInput, float value, InputType inputType) => Handle(s_onButtonsUp, gameInput, value, joystickIndex, inputType);

    /// <summary>
    /// A stick at 0.1 still reaches its listeners but leaves the last device as it was; at 0.3 it
    /// also makes its gamepad the last device.
    /// </summary>
    private void OnAxis(int joystickIndex, GameInput gameInput, float value, InputType inputType) => Handle(s_onAxis, gameInput, value, joystickIndex, inputType, updatesLastInput: IsPush(value));

    private void OnAxisStart(int joystickIndex, GameInput gameInput, float value, InputType inputType) => Handle(s_onAxisStart, gameInput, value, joystickIndex, inputType, updatesLastInput: IsPush(value));

    /// <summary>
    /// An axis that ends near 0 is no push, so letting go of a stick doesn't take over from a mouse
    /// used meanwhile.
    /// </summary>
    private void OnAxisEnd(int joystickIndex, GameInput gameInput, float value, InputType inputType) => Handle(s_onAxisEnd, gameInput, value, joystickIndex, inputType, updatesLastInput: IsPush(value));

    private void OnSwipe(int joystickIndex, GameInput gameInput, float value) => Handle(s_onSwipe, gameInput, value, joystickIndex);

    private void OnTap(GameInput gameInput, Vector2 point) => Handle(s_onTap, gameInput, point);

    private void OnTouch(GameInput gameInput, Vector2 point) => Handle(s_onTouch, gameInput, point);

    private void OnTouchRelease(GameInput gameInput, Vector2 point) => Handle(s_onTouchRelease, gameInput, point);

    private void OnMultiTouch(GameInput gameInput, IReadOnlyList<Vector2> points) => Handle(s_onMultiTouch, gameInput, points);

    private void OnMultiTouchRelease(GameInput gameInput, Vector2 point) => Handle(s_onMultiTouchRelease, gameInput, point);

    /// <summary>
    /// The wheel event names no device, so Mouse is given here; otherwise Handle would ask the
    /// touch resolver.
    /// </summary>
    private void OnScrollWheel(GameInput gameInput, float value) => Handle(s_onScrollWheel, gameInput, value, inputType: InputType.Mouse);

    /// <summary>
    /// Leaves no mark for the frame, so the pointer may report several times and doesn't use up its
    /// game input for a tap or touch. The third component is dropped.
    /// </summary>
    private void OnPointer(GameInput gameInput, Vector3 position) => Handle(s_onPointer, gameInput, new Vector2(position.X, position.Y), oncePerFrame: false);

    /// <summary>
    /// The event names no device, and Handle would take it for touch input if it were allowed to
    /// change the last one.
    /// </summary>
    private void OnVectorised(GameInput gameInput, Vector3 value) => Handle(s_onVectorisedGameInput, gameInput, new Vector2(value.X, value.Y), updatesLastInput: false);

    private static bool IsPush(float value) => Math.Abs(value) > LeastPush;

    /// <summary>Passes one event on, unless something refuses it.</summary>
    private void Handle<T>(InputListeners<T> listeners, GameInput gameInput, T value, int joystickIndex = AnyJoystick, InputType? inputType = null,
        bool oncePerFrame = true, bool updatesLastInput = true)
    {
        // The order matters: CheckHandledInputThisFrame marks the input as heard, so it comes
        // after the first two tests, and an input refused by those leaves no mark.
        if (IsGameInputDisabled(gameInput)
            || (s_exclusiveGameInputs.Count > 0 && !s_exclusiveGameInputs.Contains(gameInput))
            || (oncePerFrame && CheckHandledInputThisFrame(gameInput))
            || (inputType is { } given && IsInputTypeBlocked(given)))
        {
            return;
        }
        if (updatesLastInput)
        {
            // Done before the callbacks run, so that they already see the device that caused the
            // event. Pointer, tap, touch and swipe events give no kind and leave it to the
            // resolver.
            UpdateLastInputType(inputType ?? InputTypeResolver.ResolveTouchInput());
            UpdateLastJoystickIndex(joystickIndex);
        }
        // Tests the value just updated. When the update was skipped, the earlier device decides: a
        // push of 0.1 is delivered after Mouse, but not after Unsupported.
        if (LastInputType != InputType.Unsupported)
        {
            listeners.Invoke(gameInput, joystickIndex, value);
        }
    }
}
