/*
 * Activate stops the turn under way and starts a new one, either way round. Turn gives
 * CurveSteps.Run a step that sets the Y angle from the curve and an ending that raises
 * RotationComplete. OnDisable puts back the rotation that OnEnable stored.
 */
using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Turns its object about its upright axis once, along a curve, and tells when it has.</summary>
public sealed class TransformRotatorSingleCurve : Component
{
    /// <summary>Degrees over the seconds.</summary>
    private readonly AnimationCurve m_rotationCurve = new();
    private readonly float m_rotationSpeed = 1;
    private readonly bool m_activateOnEnable;
    private Quaternion m_originalRotation;
    private Routine? m_turn;

    public event Action? RotationComplete;

    public void Activate(bool reverseRotation)
    {
        StopRoutine(m_turn);
        m_turn = StartRoutine(Turn(reverseRotation ? -1 : 1));
    }

    protected override void OnEnable()
    {
        m_originalRotation = Transform.LocalRotation;
        if (m_activateOnEnable)
        {
            Activate(reverseRotation: false);
        }
    }

    protected override void OnDisable() => Transform.LocalRotation = m_originalRotation;

    /// <summary>
    /// Speed shortens the run and is multiplied back in for the curve: a curve of length 2 at speed
    /// 4 takes 0.5 seconds and is read up to 2. The bound of 0.001 prevents division by zero.
    /// </summary>
    private IEnumerator Turn(int sign) => CurveSteps.Run(m_rotationCurve.LastTime / Math.Max(m_rotationSpeed, 0.001f),
        time => Transform.LocalEulerAngles = Transform.LocalEulerAngles with { Y = sign * m_rotationCurve.Evaluate(time * m_rotationSpeed) },
        () => RotationComplete?.Invoke(), isGameTime: true);
}
