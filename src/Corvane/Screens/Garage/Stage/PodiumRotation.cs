using Corvane.Input.Mapping;
using Corvane.Input.Steering;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Lets the player turn the turntable, and the turntable turn by itself after a while.</summary>
public sealed class PodiumRotation : Component
{
    private readonly TransformRotatorInertia m_rotator = null!;
    private readonly float m_axisInputRotationSpeed;
    private readonly float m_yRotationAtTouchExtent;
    private readonly bool m_enableAutomaticRotation = true;
    private readonly float m_automaticRotationTimerSeconds;
    private TouchDraggingHelper? m_dragHelper;
    private float m_rightStickInput;
    private float m_timer;
    private bool m_initialised;
    private Quaternion m_front;

    public Transform RotatorTransform => m_rotator.Transform;

    private float FullTouchSpanRotation => m_yRotationAtTouchExtent * 2;

    /// <param name="dragHelper">Measures by how much the player drags, where that is possible.</param>
    public void SetUp(TouchDraggingHelper? dragHelper) => (m_dragHelper, m_initialised) = (dragHelper, true);

    public void SetTargetRotation(Quaternion rotation, bool instant)
    {
        InterruptAutomaticRotation();
        if (instant)
        {
            m_rotator.SetRotation(rotation);
        }
        else
        {
            m_rotator.SetTargetRotation(rotation);
        }
    }

    /// <summary>Stands at once as it did in the beginning, so that whoever comes next is seen from the front.</summary>
    public void TurnToFront() => SetTargetRotation(m_front, instant: true);

    /// <summary>Lets the turntable rest for a while.</summary>
    public void InterruptAutomaticRotation()
    {
        m_rotator.ToggleAutomation(false);
        m_timer = 0;
    }

    protected override void Awake() => m_front = m_rotator.Transform.Rotation;

    protected override void OnEnable() => ControlMapping.Subscribe(GameInput.RightStickHorizontal, OnRightStick, InputTrigger.Held);

    protected override void OnDisable() => ControlMapping.Unsubscribe(GameInput.RightStickHorizontal, OnRightStick);

    protected override void Update()
    {
        if (m_initialised && m_enableAutomaticRotation)
        {
            m_timer += m_timer < m_automaticRotationTimerSeconds ? Time.Delta : 0;
            if (m_timer >= m_automaticRotationTimerSeconds)
            {
                m_rotator.ToggleAutomation(true);
            }
        }
    }

    protected override void LateUpdate()
    {
        float amount = m_rightStickInput != 0 ? m_rightStickInput * m_axisInputRotationSpeed : -(m_dragHelper.OrNull()?.DragAmount.X ?? 0) * FullTouchSpanRotation;
        if (m_initialised && amount != 0)
        {
            InterruptAutomaticRotation();
            m_rotator.ApplyVelocity(new Vector3(0, amount, 0));
        }
        m_rightStickInput = 0;
    }

    /// <summary>Comes in each frame in which the stick is held aside.</summary>
    private void OnRightStick(float value) => m_rightStickInput = value;
}
