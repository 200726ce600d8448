namespace Corvane.Ui.Kit;

/// <summary>The same with places on the way where it waits. It begins at once, and its offset is in radians.</summary>
public sealed class TransformOscillatorWithPause : TransformOscillator
{
    private readonly PauseData[] m_pause = [];
    private readonly double[] m_resumeTimeSec = new double[3];
    private Vector3 m_previousBobAmount;

    /// <summary>By how much the object went back along each of its axes in this frame; zero while it waits.</summary>
    public Vector3 Direction { get; set; }

    protected override void OnEnable()
    {
        Begin(Offset);
        m_previousBobAmount = Displacement();
        Array.Clear(m_resumeTimeSec);
        Array.Sort(m_pause, static (a, b) => a.PauseAtProgress.CompareTo(b.PauseAtProgress));
    }

    /// <summary>Moves an axis on, at most to the next place where it waits.</summary>
    protected override float Advance(int axis, float phase)
    {
        if (m_resumeTimeSec[axis] > Time.Now)
        {
            return phase;
        }
        float to = base.Advance(axis, phase);
        foreach (PauseData pause in m_pause)
        {
            float place = pause.PauseAtProgress * MathF.Tau;
            bool isPassed = phase <= to ? phase < place && to >= place : phase < place || to >= place;
            if (isPassed)
            {
                m_resumeTimeSec[axis] = Time.Now + pause.PauseDurationSec;
                return place;
            }
        }
        return to;
    }

    protected override void Show(Vector3 displacement)
    {
        (Direction, m_previousBobAmount) = (m_previousBobAmount - displacement, displacement);
        base.Show(displacement);
    }

    /// <summary>A place on the round, from 0 to 1, and how long an axis waits there.</summary>
    public sealed class PauseData
    {
        public float PauseAtProgress { get; set; }

        public float PauseDurationSec { get; set; }
    }
}
