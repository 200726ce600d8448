using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Lets its object swing around the place where it stands.</summary>
public class TransformOscillator : Component
{
    private readonly Vector3 m_amplitude = Vector3.One;
    private readonly bool m_useAbsoluteSine;
    private readonly bool m_useLocalOrientation;
    private Vector3 m_timerVal;
    private Vector3 m_cachedLocalPosition;
    private Quaternion m_cachedLocalRotation;
    private bool m_shouldAnimate;

    /// <summary>Half rounds a second for each axis.</summary>
    protected Vector3 Frequency { get; private set; } = Vector3.One;

    /// <summary>Where on the round each axis begins, in half rounds.</summary>
    protected Vector3 Offset { get; private set; }

    /// <summary>Waits until the interface is laid out: the object has its place only then.</summary>
    protected override void OnEnable() => StartRoutine(BeginLater());

    /// <summary>Goes back only from a place of its own.</summary>
    protected override void OnDisable()
    {
        if (m_shouldAnimate)
        {
            m_shouldAnimate = false;
            Transform.LocalPosition = m_cachedLocalPosition;
        }
    }

    protected override void Update()
    {
        if (m_shouldAnimate)
        {
            for (int axis = 0; axis < 3; axis++)
            {
                m_timerVal[axis] = Advance(axis, m_timerVal[axis]);
            }
            Show(Displacement());
        }
    }

    /// <param name="phase">Where on the round each axis begins, in radians.</param>
    protected void Begin(Vector3 phase)
    {
        (m_cachedLocalPosition, m_cachedLocalRotation, m_timerVal) = (Transform.LocalPosition, Transform.LocalRotation, phase);
        m_shouldAnimate = true;
    }

    /// <summary>Where an axis is after this frame, in radians from 0 to a whole round.</summary>
    protected virtual float Advance(int axis, float phase) => (phase + (Frequency[axis] * Time.Delta * MathF.PI)) % MathF.Tau;

    protected virtual void Show(Vector3 displacement) =>
        Transform.LocalPosition = m_cachedLocalPosition + (m_useLocalOrientation ? Vector3.Transform(displacement, m_cachedLocalRotation) : displacement);

    /// <summary>How far the object is from its place, along each axis.</summary>
    protected Vector3 Displacement()
    {
        var sine = new Vector3(MathF.Sin(m_timerVal.X), MathF.Sin(m_timerVal.Y), MathF.Sin(m_timerVal.Z));
        return (m_useAbsoluteSine ? Vector3.Abs(sine) : sine) * m_amplitude;
    }

    private IEnumerator BeginLater()
    {
        yield return null;
        yield return null;
        Begin(Offset * MathF.PI);
    }
}
