using Corvane.Input.Mapping;
using Corvane.Input.Settings;
using Corvane.Input.Steering;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>
/// Shows the player's steering on the race screen: a large wheel, a small one under the finger, or a stick. It glows with the drift and
/// shows only while the player points with finger or mouse, up to the finish. It never steers itself.
/// </summary>
public sealed class SteeringControlUI : Component
{
    /// <summary>The share of a wheel's width that its hub takes.</summary>
    private const float HubShare = 0.3f;

    private readonly RectTransform m_uiSteeringTransform = null!;
    private readonly RectTransform m_uiSteeringTransformMini = null!;
    private float m_uiSteeringMin = 100;
    private float m_uiSteeringMax = -100;
    private float m_uiSteeringLerpTime = 0.2f;
    private AnimationCurve m_touchScaleCurve = new(new Keyframe(0, 1), new Keyframe(0.08f, 1.06f), new Keyframe(0.2f, 1));
    private AnimationCurve m_boostScaleCurve = new(new Keyframe(0, 1), new Keyframe(0.1f, 1.18f), new Keyframe(0.35f, 1));
    private float m_blendTime = 0.1f;
    private AnimationCurve m_driftColourCurve = AnimationCurve.Linear(0, 0, 1, 1);
    private readonly Colour m_boostGlowColour = Colour.White;
    private AnimationCurve m_driftGlowCurve = AnimationCurve.Linear(0, 0, 1, 0.8f);
    private AnimationCurve m_boostGlowCurve = AnimationCurve.Linear(0, 1, 1, 0);
    private readonly Image m_virtualStickArea = null!;
    private readonly Image m_virtualStick = null!;
    private readonly RectTransform m_canvas = null!;
    private float m_touchOpacityLerpTime = 0.2f;
    private float m_touchOpacityMin = 0.5f;
    private float m_touchOpacityMax = 1;
    private readonly InputType[] m_compatibleInputTypes = [];

    /// <summary>Told whether the wheel is shown, for cameras that leave room for it.</summary>
    private readonly ConditionalWeight? m_steeringWheelEnabledCondition;

    private SteeringScheme m_scheme;
    private RectTransform m_currentWheelTransform = null!;
    private Image? m_currentWheel;
    private Colour m_baseGlowColour;
    private Colour m_glowColour;
    private Colour m_virtualStickColor;
    private Colour m_virtualStickAreaColor;
    private float m_glowPower;
    private float m_uiSteeringAmount;
    private float m_touchScaleTimer;
    private float m_boostScaleTimer;
    private float m_uiSteeringOpacity;
    private float m_touchOpacityTimer;
    private int m_touchOpacityDir = 1;
    private ControlSystemManager.SteeringDirection m_direction;
    private bool m_firstTouch;
    private Character? m_racer;
    private bool m_isThrough;

    /// <summary>Whether the wheel is shown.</summary>
    public bool IsActive { get; private set; }

    private bool IsLastInputTypeCompatible => !m_isThrough && m_compatibleInputTypes.Contains(ControlMapping.LastInputType);

    /// <summary>A tutorial that stops the race to explain the steering lets the player try it meanwhile.</summary>
    private bool CanUpdate => m_racer.OrNull() is not null && RaceScene.Session is { IsRunning: true }
        && (!TimeScaler.IsTimePaused() || FTUEManager.Instance.OrNull()?.IsAnyPhaseInProgress() == true);

    protected override void Awake()
    {
        SettingsManager settings = SettingsManager.Instance!;
        m_scheme = settings.SteeringScheme;
        bool isStick = m_scheme == SteeringScheme.Thumbstick, isMini = m_scheme == SteeringScheme.MiniWheel;
        m_currentWheelTransform = isMini ? m_uiSteeringTransformMini : m_uiSteeringTransform;
        m_currentWheel = m_currentWheelTransform.GetComponent<Image>();
        m_glowColour = m_baseGlowColour = m_currentWheel.OrNull()?.Colour ?? Colour.White;
        (m_virtualStickColor, m_virtualStickAreaColor) = (m_virtualStick.Colour, m_virtualStickArea.Colour);
        m_uiSteeringTransform.SceneObject.SetActive(false);
        m_uiSteeringTransformMini.SceneObject.SetActive(false);
        m_virtualStickArea.SceneObject.SetActive(isStick);
        if (settings.GlimletControlsInverted)
        {
            // the power-up button has the wheel's corner
            (m_uiSteeringTransform.AnchorMin, m_uiSteeringTransform.AnchorMax) = (Vector2.UnitX, Vector2.UnitX);
            m_uiSteeringTransform.AnchoredPosition *= new Vector2(-1, 1);
        }
        m_firstTouch = m_scheme == SteeringScheme.BigWheel;
        if (!m_firstTouch)
        {
            m_touchOpacityMin = m_uiSteeringOpacity = 0;
        }
        m_steeringWheelEnabledCondition.OrNull()?.RegisterOwner(this);
        ControlMapping.OnUpdateLastInputType += OnInputTypeChanged;
        OnInputTypeChanged(ControlMapping.LastInputType);
    }

    protected override void OnEnable()
    {
        Fade(1);
        m_uiSteeringOpacity = 0;
        ApplyOpacity();
        if (ControlSystemManager.Instance is { } steering)
        {
            steering.SteerHandlers += OnSteer;
            steering.SteerEndHandlers += OnSteerEnd;
            steering.FindWheel = FindWheel;
        }
    }

    protected override void Update()
    {
        if (m_racer.OrNull() is null)
        {
            m_racer = RaceScene.Racers.Characters.FirstOrDefault(racer => racer.IsInitialised && racer.IsFriendlyDominant);
            if (m_racer is { } found)
            {
                found.Params.DriftBoostReadyCallback += OnDriftBoostReady;
                found.Params.HyperDriftBoostReadyCallback += OnDriftBoostReady;
            }
        }
        if (m_racer.OrNull()?.IsFinished is { } isThrough && isThrough != m_isThrough)
        {
            m_isThrough = isThrough;
            OnInputTypeChanged(ControlMapping.LastInputType);
        }
        if (!CanUpdate)
        {
            return;
        }
        TurnWheel();
        Place();
        Glow(m_racer!.Params);
        Scale();
        UpdateOpacity(m_racer.Params.IsDriftBoosting);
    }

    protected override void OnDisable()
    {
        if (ControlSystemManager.Instance is { } steering)
        {
            steering.SteerHandlers -= OnSteer;
            steering.SteerEndHandlers -= OnSteerEnd;
            steering.FindWheel = null;
        }
        if (m_racer.OrNull() is { } racer)
        {
            racer.Params.DriftBoostReadyCallback -= OnDriftBoostReady;
            racer.Params.HyperDriftBoostReadyCallback -= OnDriftBoostReady;
        }
        m_racer = null;
    }

    protected override void OnDestroy()
    {
        ControlMapping.OnUpdateLastInputType -= OnInputTypeChanged;
        m_steeringWheelEnabledCondition.OrNull()?.UnregisterOwner(this);
    }

    private void OnInputTypeChanged(InputType inputType)
    {
        if (m_scheme == SteeringScheme.Thumbstick)
        {
            m_virtualStickArea.SceneObject.SetActive(IsLastInputTypeCompatible);
        }
        else
        {
            IsActive = IsLastInputTypeCompatible && (m_scheme == SteeringScheme.MiniWheel || SettingsManager.Instance is { SteeringWheelEnabled: true });
            m_currentWheelTransform.SceneObject.SetActive(IsActive);
        }
        m_steeringWheelEnabledCondition.OrNull()?.SetData(this, IsActive);
    }

    /// <summary>The big wheel's place, however it is turned; the mouse also steers by one that is not shown.</summary>
    private Rect? FindWheel()
    {
        if (m_scheme != SteeringScheme.BigWheel || (!IsActive && Engine.Input.TouchedByFinger))
        {
            return null;
        }
        Vector2 middle = m_uiSteeringTransform.ScreenRect.Centre, half = m_uiSteeringTransform.SizeDelta * (Screen.Width / m_canvas.Rect.Width / 2);
        return Rect.Between(middle - half, middle + half);
    }

    private void OnSteer()
    {
        if (!CanUpdate)
        {
            return;
        }
        if (m_direction == ControlSystemManager.SteeringDirection.None)
        {
            Fade(1);
            m_touchScaleTimer = m_touchScaleCurve.LastTime;
        }
        m_firstTouch = true;
        m_direction = ControlSystemManager.Instance!.Direction;
    }

    private void OnSteerEnd()
    {
        if (CanUpdate)
        {
            m_direction = ControlSystemManager.SteeringDirection.None;
            Fade(-1);
        }
    }

    private void OnDriftBoostReady() => m_boostScaleTimer = m_boostScaleCurve.LastTime;

    private void Fade(int direction) => (m_touchOpacityDir, m_touchOpacityTimer) = (direction, m_touchOpacityLerpTime);

    private void TurnWheel()
    {
        float step = Time.UnscaledDelta / m_uiSteeringLerpTime;
        m_uiSteeringAmount += Math.Clamp(ControlSystemManager.Instance!.SteeringAmount - m_uiSteeringAmount, -step, step);
        float degrees = float.Lerp(m_uiSteeringMin, m_uiSteeringMax, Maths.Clamp01((m_uiSteeringAmount + 1) / 2));
        m_currentWheelTransform.LocalEulerAngles = new Vector3(0, 0, degrees);
    }

    /// <summary>Puts stick and small wheel where the finger steers; the wheel's hub never leaves the screen.</summary>
    private void Place()
    {
        Vector4 area = ControlSystemManager.Instance!.VisualDisplayArea;
        Vector2 size = m_canvas.Rect.Size, place = new Vector2(area.X, area.Y) * size;
        if (m_scheme == SteeringScheme.Thumbstick)
        {
            m_virtualStickArea.RectTransform.AnchoredPosition = place;
            m_virtualStickArea.RectTransform.SizeDelta = new Vector2(area.Z * size.X);
            m_virtualStick.RectTransform.AnchoredPosition = new Vector2(area.Z * size.X / 2 * m_uiSteeringAmount, 0);
        }
        else if (m_scheme == SteeringScheme.MiniWheel)
        {
            Vector2 hub = m_currentWheelTransform.Rect.Size * HubShare / 2;
            m_currentWheelTransform.AnchoredPosition = Vector2.Clamp(place - new Vector2(0, area.W * size.Y / 2), hub, size - hub);
        }
    }

    private void Glow(CharacterParameters handling)
    {
        float power;
        Colour colour;
        if (handling.IsDriftBoosting)
        {
            (power, colour) = (m_boostGlowCurve.Evaluate(1 - handling.SpeedBoostLeft), m_boostGlowColour);
        }
        else
        {
            float charge = handling.DriftBoostCharge;
            (power, colour) = (m_driftGlowCurve.Evaluate(charge), Colour.Lerp(m_baseGlowColour, m_boostGlowColour, m_driftColourCurve.Evaluate(charge)));
        }
        float share = Maths.Clamp01(Time.Delta / m_blendTime);
        m_glowPower += (power - m_glowPower) * share;
        m_glowColour = Colour.Lerp(m_glowColour, colour, share);
    }

    private void Scale()
    {
        if (m_boostScaleTimer > 0)
        {
            m_boostScaleTimer = Math.Max(0, m_boostScaleTimer - Time.Delta);
            SetScale(m_boostScaleCurve.Evaluate(m_boostScaleCurve.LastTime - m_boostScaleTimer));
        }
        if (m_touchScaleTimer > 0)
        {
            m_touchScaleTimer = Math.Max(0, m_touchScaleTimer - Time.Delta);
            SetScale(m_touchScaleCurve.Evaluate(m_touchScaleCurve.LastTime - m_touchScaleTimer));
        }

        void SetScale(float scale) => m_currentWheelTransform.LocalScale = new Vector3(scale, scale, 1);
    }

    private void UpdateOpacity(bool isBoosting)
    {
        if (m_firstTouch && m_touchOpacityTimer > 0)
        {
            m_touchOpacityTimer = isBoosting ? m_touchOpacityLerpTime : Math.Max(0, m_touchOpacityTimer - Time.UnscaledDelta);
            float share = 1 - (m_touchOpacityTimer / m_touchOpacityLerpTime);
            m_uiSteeringOpacity = isBoosting ? 1
                : m_touchOpacityDir < 0 ? float.Lerp(m_touchOpacityMax, m_touchOpacityMin, share)
                : m_uiSteeringOpacity < m_touchOpacityMin ? share * m_touchOpacityMin
                : float.Lerp(m_touchOpacityMin, m_touchOpacityMax, share);
        }
        ApplyOpacity();
    }

    private void ApplyOpacity()
    {
        if (m_scheme == SteeringScheme.Thumbstick)
        {
            m_virtualStick.Colour = m_virtualStickColor.WithAlpha(m_virtualStickColor.A * m_uiSteeringOpacity);
            m_virtualStickArea.Colour = m_virtualStickAreaColor.WithAlpha(m_virtualStickAreaColor.A * m_uiSteeringOpacity);
        }
        else if (m_currentWheel is { } wheel)
        {
            wheel.Colour = Colour.Lerp(m_baseGlowColour, m_glowColour, m_glowPower).WithAlpha(m_uiSteeringOpacity);
        }
    }
}
