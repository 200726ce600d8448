using Corvane.Ui.Framework;

namespace Corvane.Race.Presentation;

/// <summary>A bubble before the player's eyes: it is blown in, drifts about and bursts when its time is up or the player touches it.</summary>
public sealed class ScreenObstruction : Component, IPointerDownHandler
{
    /// <summary>Speeds are given for a frame at this rate.</summary>
    private const float FramesPerSecond = 60;

    private readonly RangeProperty m_beginTime = new(0.3f, 0.8f);
    private readonly RangeProperty m_spawnScale = new(1, 3);
    private readonly RangeProperty m_blowSpeedRange = new(-15, -25);
    private readonly RangeProperty m_blowDirectionAngle = new(-45, 45);
    private readonly float m_slowTime = 1.5f;
    private readonly RangeProperty m_floatSpeedRange = new(1, 10);
    private readonly RangeProperty m_movementDirectionAngle = new(1, 360);
    private readonly Image? m_image;
    private readonly float m_minScreenWidthBounceArea;
    private readonly float m_maxScreenWidthBounceArea = 1;
    private readonly float m_minScreenHeightBounceArea;
    private readonly float m_maxScreenHeightBounceArea = 1;
    private readonly AudioClip? m_popAudioClip;
    private readonly RangePropertyInt m_popAudioSemitoneOffset = new(-12, 12);
    private readonly Splash? m_popPfx;

    private RangeProperty m_floatTime = new(2, 2.5f);
    private StateMachine<State> m_stateMachine = null!;
    private float m_stateTimer;
    private Vector2 m_movementDirection;
    private float m_blowSpeed;
    private float m_floatSpeed;
    private float m_currentSpeed;
    private float m_scale;
    private float m_slowdownTimeElapsed;
    private float m_popCurveTimeElapsed;
    private bool m_hasPopped;

    public enum State { Waiting, Begin, Float, Pop }

    public State CurrentState => m_stateMachine.getState;

    private RectTransform Place => (RectTransform)Transform;

    public void Initialise() => m_stateMachine = new StateMachine<State>(this);

    /// <summary>Blows the bubble in from a place, measured from the middle of the screen; it floats for so many seconds.</summary>
    public void Trigger(Vector2 spawnPosition, float durationSeconds)
    {
        SceneObject.SetActive(true);
        Reset();
        m_floatTime = new RangeProperty(durationSeconds, durationSeconds);
        (m_scale, m_blowSpeed, m_floatSpeed) = (m_spawnScale.NextValue, m_blowSpeedRange.NextValue, m_floatSpeedRange.NextValue);
        (Place.AnchoredPosition, Place.LocalScale) = (spawnPosition, new Vector3(0, 0, 1));
        m_stateMachine.SetState(State.Begin, retriggerIfSame: true);
    }

    /// <summary>Bursts now.</summary>
    public void HandleTap() => m_stateMachine.SetState(State.Pop);

    public void OnPointerDown(PointerEventData eventData) => HandleTap();

    public void UpdateStateMachine()
    {
        if (SceneObject.ActiveInHierarchy)
        {
            m_stateMachine.Update();
            m_stateMachine.UpdateStateChanges();
        }
    }

    private void Enter_Begin()
    {
        (m_stateTimer, m_currentSpeed) = (m_beginTime.NextValue, m_blowSpeed);
        TurnTo(m_blowDirectionAngle.NextValue);
    }

    private void Update_Begin(float dt)
    {
        if (m_stateMachine.getTimeInState >= m_stateTimer)
        {
            m_stateMachine.SetState(State.Float);
        }
        float size = m_scale * Maths.Clamp01(m_stateMachine.getTimeInState / m_stateTimer);
        Place.LocalScale = new Vector3(size, size, 1);
        Drift(dt);
    }

    private void Enter_Float()
    {
        m_stateTimer = m_floatTime.NextValue;
        TurnTo(m_movementDirectionAngle.NextValue);
    }

    private void Update_Float(float dt)
    {
        if (m_stateMachine.getTimeInState >= m_stateTimer)
        {
            m_stateMachine.SetState(State.Pop);
        }
        Drift(dt);
    }

    /// <summary>The bubble quivers, bursts, and is free again when the last drop has gone.</summary>
    private void Update_Pop(float dt)
    {
        AnimationCurve curve = QXUIEffectManager.Instance!.BubblePowerupPopCurve;
        if (m_popCurveTimeElapsed < curve.LastTime)
        {
            m_popCurveTimeElapsed += dt;
            Place.LocalScale = new Vector3(curve.Evaluate(m_popCurveTimeElapsed) * m_scale);
        }
        else if (!m_hasPopped)
        {
            (m_hasPopped, m_popCurveTimeElapsed) = (true, 0);
            UISoundEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(m_popAudioClip, m_popAudioSemitoneOffset.NextValue);
            ShowImage(false);
            m_popPfx.OrNull()?.Play();
        }
        else if (m_popPfx.OrNull() is not { IsPlaying: true })
        {
            m_stateMachine.SetState(State.Waiting);
            SceneObject.SetActive(false);
            Reset();
        }
    }

    private void Reset()
    {
        ShowImage(true);
        (m_hasPopped, m_slowdownTimeElapsed, m_popCurveTimeElapsed) = (false, 0, 0);
        m_popPfx.OrNull()?.Stop();
    }

    private void Drift(float dt)
    {
        m_slowdownTimeElapsed += dt;
        MoveObject(dt);
        ApplySlowdown();
    }

    /// <summary>At the border of its space the bubble stays for a frame, and leaves in another direction.</summary>
    private void MoveObject(float dt)
    {
        Vector2 next = Place.AnchoredPosition + (m_movementDirection * (dt * FramesPerSecond)), screen = ((RectTransform)Place.Parent!).Rect.Size;
        float x = (next.X / screen.X) + 0.5f, y = (next.Y / screen.Y) + 0.5f;
        if (x <= m_minScreenWidthBounceArea || x >= m_maxScreenWidthBounceArea || y <= m_minScreenHeightBounceArea || y >= m_maxScreenHeightBounceArea)
        {
            TurnTo(m_movementDirectionAngle.NextValue);
        }
        else
        {
            Place.AnchoredPosition = next;
        }
    }

    /// <summary>Counts from the next change of direction on.</summary>
    private void ApplySlowdown()
    {
        if (m_slowdownTimeElapsed <= m_slowTime)
        {
            m_currentSpeed = Maths.Lerp(m_blowSpeed, m_floatSpeed, EaseUtilities.OutQuartic(m_slowdownTimeElapsed / m_slowTime));
        }
    }

    /// <summary>Heads so many degrees to the left of upwards.</summary>
    private void TurnTo(float degrees)
    {
        (float sin, float cos) = MathF.SinCos(degrees * MathF.PI / 180);
        m_movementDirection = new Vector2(-sin, cos) * m_currentSpeed;
    }

    private void ShowImage(bool visible)
    {
        if (m_image.OrNull() is { } image)
        {
            image.Enabled = visible;
        }
    }
}
