/*
 * Update adds up game time in m_time, asks each axis's settings for the angle at that time, and
 * sets the rotation to the one stored by Start plus these angles. Since it never builds on the
 * previous frame's rotation, errors do not pile up, but a local rotation set from elsewhere is
 * overwritten.
 */
namespace Corvane.Ui.Kit;

/// <summary>Turns its object about each axis along a curve of its own.</summary>
public sealed class TransformMultiAxisRotator : Component
{
    private readonly AnimationSettings m_xSettings = new();
    private readonly AnimationSettings m_ySettings = new();
    private readonly AnimationSettings m_zSettings = new();
    private Vector3 m_initialRotation;
    private Vector3 m_offset;
    private float m_time;

    protected override void Start() => m_initialRotation = Transform.LocalEulerAngles;

    protected override void Update()
    {
        m_time += Time.Delta;
        m_offset = new Vector3(m_xSettings.AngleAt(m_time), m_ySettings.AngleAt(m_time), m_zSettings.AngleAt(m_time));
        Transform.LocalEulerAngles = m_initialRotation + m_offset;
    }

    /// <summary>How far the object is turned about an axis, in degrees over the seconds.</summary>
    public sealed class AnimationSettings
    {
        public bool Enabled { get; private set; }

        public AnimationCurve RotationCurve { get; private set; } = new();

        public float AnimationSpeed { get; private set; } = 1;

        public WrapMode WrapMode { get; private set; } = WrapMode.Loop;

        internal float AngleAt(float seconds)
        {
            // Speed scales the time before it is wrapped: 2.5 seconds at speed 2 are 5, which on a
            // curve of length 4 become 1 with Loop and 3 with PingPong.
            float time = seconds * AnimationSpeed, length = RotationCurve.LastTime;
            // An axis that is off or has a curve without length adds 0, so the wrapping below
            // never gets a length of 0.
            return !Enabled || length <= 0 ? 0 : RotationCurve.Evaluate(WrapMode switch
            {
                WrapMode.Loop => Maths.Repeat(time, length),
                WrapMode.PingPong => Maths.PingPong(time, length),
                _ => time,
            });
        }
    }
}
