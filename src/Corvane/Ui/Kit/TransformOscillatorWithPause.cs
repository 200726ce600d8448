namespace Corvane.Ui.Kit;

/// <summary>Lets its object swing around the place where it stands, and wait on its way.</summary>
public sealed class TransformOscillatorWithPause : Component
{
    private readonly Vector3 m_amplitude = Vector3.One;

    /// <summary>Half rounds a second for each axis.</summary>
    private readonly Vector3 m_frequency = Vector3.One;

    /// <summary>Where on the round each axis begins, in radians.</summary>
    private readonly Vector3 m_offset;

    private readonly bool m_useAbsoluteSine;
    private readonly bool m_useLocalOrientation;
    private readonly PauseData[] m_pause = [];
    private readonly double[] m_resumeTimeSec = new double[3];
    private Vector3 m_timerVal;
    private Vector3 m_previousBobAmount;
    private Vector3 m_cachedLocalPosition;
    private Quaternion m_cachedLocalRotation;

    /// <summary>By how much the object went back along each of its axes in this frame; zero while it waits.</summary>
    public Vector3 Direction { get; set; }

    protected override void OnEnable()
    {
        (m_cachedLocalPosition, m_cachedLocalRotation, m_timerVal) = (Transform.LocalPosition, Transform.LocalRotation, m_offset);
        m_previousBobAmount = Displacement();
        Array.Clear(m_resumeTimeSec);
        Array.Sort(m_pause, static (a, b) => a.PauseAtProgress.CompareTo(b.PauseAtProgress));
    }

    protected override void OnDisable() => Transform.LocalPosition = m_cachedLocalPosition;

    protected override void Update()
    {
        for (int axis = 0; axis < 3; axis++)
        {
            if (m_resumeTimeSec[axis] <= Time.Now)
            {
                m_timerVal[axis] = Advance(axis);
            }
        }
        Vector3 displacement = Displacement();
        (Direction, m_previousBobAmount) = (m_previousBobAmount - displacement, displacement);
        Transform.LocalPosition = m_cachedLocalPosition + (m_useLocalOrientation ? Vector3.Transform(displacement, m_cachedLocalRotation) : displacement);
    }

    /// <summary>Moves an axis on, at most to the next place where it waits.</summary>
    private float Advance(int axis)
    {
        float from = m_timerVal[axis], to = (from + (m_frequency[axis] * Time.Delta * MathF.PI)) % MathF.Tau;
        foreach (PauseData pause in m_pause)
        {
            float place = pause.PauseAtProgress * MathF.Tau;
            bool isPassed = from <= to ? from < place && to >= place : from < place || to >= place;
            if (isPassed)
            {
                m_resumeTimeSec[axis] = Time.Now + pause.PauseDurationSec;
                return place;
            }
        }
        return to;
    }

    private Vector3 Displacement()
    {
        var sine = new Vector3(MathF.Sin(m_timerVal.X), MathF.Sin(m_timerVal.Y), MathF.Sin(m_timerVal.Z));
        return (m_useAbsoluteSine ? Vector3.Abs(sine) : sine) * m_amplitude;
    }

    /// <summary>A place on the round, from 0 to 1, and how long an axis waits there.</summary>
    public sealed class PauseData
    {
        public float PauseAtProgress { get; set; }

        public float PauseDurationSec { get; set; }
    }
}
