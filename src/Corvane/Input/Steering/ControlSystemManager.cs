using Corvane.Data;
using Corvane.Input.Bindings;
using Corvane.Input.Mapping;
using Corvane.Input.Modifiers;
using Corvane.Input.Navigation;
using Corvane.Input.Settings;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input.Steering;

/// <summary>
/// Turns whatever the player steers with into one number from -1, full left, to 1, full right: a finger or the mouse on the screen,
/// read as the chosen scheme says; two keys; or the stick of a gamepad.
/// </summary>
public sealed class ControlSystemManager : ComponentSingleton<ControlSystemManager>
{
    /// <summary>How far a finger that only rests may slip.</summary>
    private const float LeastPull = 0.2f;

    private readonly SteeringZone m_zone = new();
    private readonly float m_steeringReleaseTime = 0.2f;
    private readonly ModifierCurve? m_sensitivityCurveLow;
    private readonly ModifierCurve? m_sensitivityCurveMedium;
    private readonly ModifierCurve? m_sensitivityCurveHigh;
    private float m_steeringReleaseTimer;
    private bool m_active = true;
    private bool m_leftDown;
    private bool m_rightDown;
    private bool m_isStickChosen;

    /// <summary>The stick was pushed since the finger moved last.</summary>
    private bool m_hasStickTakenOver;
    private int? m_finger;
    private Vector2 m_pointer;
    private IInputTouchSource? m_touchSource;

    /// <summary>Comes whenever the player has steered.</summary>
    public event Action? SteerHandlers;

    public event Action? SteerEndHandlers;

    public enum SteeringDirection { None, Left, Right }

    public float SteeringAmount { get; private set; }

    /// <summary>The side that the player steers to.</summary>
    public SteeringDirection Direction { get; private set; }

    /// <summary>Tells where the big wheel is drawn, if it is.</summary>
    public Func<Rect?>? FindWheel { get; set; }

    /// <summary>Whether a finger pulls the small wheel or the stick that came to it, and does not only rest there.</summary>
    public bool IsPulledByThumb => m_finger is not null && m_zone.Scheme != SteeringScheme.BigWheel && Math.Abs(m_zone.AmountAt(m_pointer)) > LeastPull;

    /// <summary>Where the steering control is drawn: its place, width and height as shares of the screen.</summary>
    public Vector4 VisualDisplayArea => m_zone.DisplayArea;

    /// <summary>Lets the player steer or not; what was steered until now ends. What is still held counts again: many hold a key before "Go!".</summary>
    public void AllowSteering(bool allow)
    {
        OnSteeringEnd();
        m_active = allow;
        FollowWhatIsHeld();
    }

    /// <summary>Reads the player's settings and measures the screen.</summary>
    public void Initialise()
    {
        SettingsManager settings = SettingsManager.Instance!;
        m_zone.Initialise(settings.SteeringScheme, settings.SteeringSensitivity, GameDefinitionsLoader.RaceSettings);
        InputMonitor? input = QXInputModule.Current.OrNull()?.GetInputMonitor<InputMonitor>();
        m_touchSource = input.OrNull()?.SourceProvider.TouchSource;
        m_isStickChosen = input.OrNull()?.CurrentBindings.DesktopBindings.Exists(static set => set.BindingData.Exists(IsOnStick)) == true;
        (SteeringAmount, Direction, m_finger) = (0, SteeringDirection.None, null);
    }

    /// <summary>A finger or the mouse came down on the steering area, or moved on it. Whoever steers from now on begins anew there.</summary>
    public void OnPointerDown(int finger, Vector2 point)
    {
        if (m_touchSource is null || !m_zone.IsInitialised)
        {
            return;
        }
        if (finger != m_finger)
        {
            m_finger = finger;
            m_zone.TakeHold(point, FindWheel?.Invoke());
        }
        m_hasStickTakenOver = false;
        m_pointer = point;                                                  // counts as soon as steering is allowed
        UpdateSteering(m_zone.AmountAt(point));
        if (m_active && m_zone.Scheme == SteeringScheme.BigWheel && !SettingsManager.Instance!.SteeringPositionLocked)
        {
            m_zone.Follow(point);
        }
    }

    /// <summary>The finger that steered was lifted.</summary>
    /// <param name="othersRemain">The big wheel goes on steering while further fingers are down.</param>
    public void OnPointerUp(bool othersRemain)
    {
        int touches = m_touchSource?.GetTouchCount() ?? 0;
        m_finger = null;
        if (!othersRemain)
        {
            m_zone.LetGo();
        }
        bool isBigWheel = m_zone.Scheme == SteeringScheme.BigWheel;
        if (isBigWheel && touches > 1 && othersRemain)
        {
            return;
        }
        if (m_leftDown != m_rightDown)
        {
            FollowWhatIsHeld();
        }
        else
        {
            LetGo(atOnce: touches != 1 && !isBigWheel);
        }
    }

    /// <summary>Steers by so much until something else is said.</summary>
    public void UpdateSteering(float amount)
    {
        if (!m_active)
        {
            return;
        }
        SteeringAmount = amount;
        Direction = amount < 0 ? SteeringDirection.Left : SteeringDirection.Right;
        m_steeringReleaseTimer = 0;
        SteerHandlers?.Invoke();
    }

    protected override void Start()
    {
        QXEventDispatch.RegisterInterest(EventNames.CharacterLoadingComplete, this);
        ControlMapping.Subscribe(GameInput.SteerLeft, OnStartSteerLeft, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.SteerRight, OnStartSteerRight, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.SteerLeft, OnStopSteerLeft, InputTrigger.Up);
        ControlMapping.Subscribe(GameInput.SteerRight, OnStopSteerRight, InputTrigger.Up);
        ControlMapping.Subscribe(GameInput.LeftStickHorizontal, OnLeftStickHorizontal, InputTrigger.Held);
        ControlMapping.Subscribe(GameInput.LeftStickHorizontal, OnLeftStickHorizontalStop, InputTrigger.Up);
    }

    protected override void Update()
    {
        if (!m_active)
        {
            return;
        }
        if (m_zone.HasScreenChanged && QXInputModule.Current != null)
        {
            Initialise();
            OnSteeringEnd();
        }
        if (m_steeringReleaseTimer > 0)
        {
            m_steeringReleaseTimer -= Time.Delta;
            if (m_steeringReleaseTimer <= 0)
            {
                OnSteeringEnd();
            }
        }
    }

    protected override void OnApplicationFocus(bool focused)
    {
        if (!focused)
        {
            m_leftDown = m_rightDown = false;
            OnPointerUp(othersRemain: false);
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ControlMapping.Unsubscribe(GameInput.SteerLeft, OnStartSteerLeft);
        ControlMapping.Unsubscribe(GameInput.SteerRight, OnStartSteerRight);
        ControlMapping.Unsubscribe(GameInput.SteerLeft, OnStopSteerLeft);
        ControlMapping.Unsubscribe(GameInput.SteerRight, OnStopSteerRight);
        ControlMapping.Unsubscribe(GameInput.LeftStickHorizontal, OnLeftStickHorizontal);
        ControlMapping.Unsubscribe(GameInput.LeftStickHorizontal, OnLeftStickHorizontalStop);
        QXEventDispatch.UnregisterInterest(EventNames.CharacterLoadingComplete, this);
    }

    /// <summary>Whether the left stick steers in place of a key; triggers and the right stick are like keys.</summary>
    private static bool IsOnStick(BindingData data) =>
        data.GameInput is GameInput.SteerLeft or GameInput.SteerRight && data.AxisBindings.Exists(static binding => binding.Axis == "Axis 1");

    private void Event_CharacterLoadingComplete() => Initialise();

    private void OnSteeringEnd()
    {
        m_steeringReleaseTimer = 0;
        (SteeringAmount, Direction) = (0, SteeringDirection.None);
        m_zone.Restore();
        SteerEndHandlers?.Invoke();
    }

    private void OnStartSteerLeft(float value) => HoldKey(ref m_leftDown, true);

    private void OnStartSteerRight(float value) => HoldKey(ref m_rightDown, true);

    private void OnStopSteerLeft(float value) => HoldKey(ref m_leftDown, false);

    private void OnStopSteerRight(float value) => HoldKey(ref m_rightDown, false);

    private void HoldKey(ref bool key, bool down)
    {
        key = down;
        FollowWhatIsHeld();
    }

    /// <summary>One key steers fully to its side, both together steer nowhere; without a key a finger or the mouse that is still down steers on, unless it only rests.</summary>
    private void FollowWhatIsHeld()
    {
        if (m_leftDown != m_rightDown)
        {
            UpdateSteering(m_leftDown ? -1 : 1);
        }
        else if (m_finger is not null && !m_hasStickTakenOver)
        {
            UpdateSteering(m_zone.AmountAt(m_pointer));
        }
        else
        {
            LetGo(atOnce: m_zone.Scheme != SteeringScheme.BigWheel);
        }
    }

    private void LetGo(bool atOnce)
    {
        if (!m_active || Direction == SteeringDirection.None)
        {
            return;
        }
        m_steeringReleaseTimer = m_steeringReleaseTime;
        if (atOnce || m_steeringReleaseTime <= 0)
        {
            OnSteeringEnd();
        }
    }

    /// <summary>
    /// A key, the cross or a hand on the wheel counts more: some sticks never come to rest. But the hand may only rest there: once the player has pushed the stick, it
    /// steers until the hand moves. And a stick that he has chosen in place of keys does not stand against itself.
    /// </summary>
    private void OnLeftStickHorizontal(float value)
    {
        m_hasStickTakenOver |= ControlMapping.LastJoystickIndex != ControlMapping.AnyJoystick;
        if ((m_finger is null || m_hasStickTakenOver) && (m_leftDown == m_rightDown || m_isStickChosen))
        {
            UpdateSteering(ApplyAxisSteeringSensitivitySettings(value));
        }
    }

    private void OnLeftStickHorizontalStop(float value) => FollowWhatIsHeld();

    private float ApplyAxisSteeringSensitivitySettings(float value)
    {
        ModifierCurve? curve;
        switch (SettingsManager.Instance!.SteeringSensitivity)
        {
            case SteeringSensitivity.Low:
                curve = m_sensitivityCurveLow;
                break;
            case SteeringSensitivity.Medium:
                curve = m_sensitivityCurveMedium;
                break;
            case SteeringSensitivity.High:
                curve = m_sensitivityCurveHigh;
                break;
            default:
                QXOutput.LogError("Unhandled steering sensitivity setting.");
                return value;
        }
        return curve.OrNull()?.Modify(value, Time.Delta) ?? value;
    }
}
