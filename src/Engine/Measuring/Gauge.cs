namespace Engine;

/// <summary>A figure of the running game. It is read only while a <see cref="Recorder"/> follows it, once a frame, however many do.</summary>
/// <param name="name">What is measured.</param>
/// <param name="unit">What the values are.</param>
/// <param name="read">Gives the value of the last frame.</param>
/// <param name="interval">In how many frames it is read once, since some figures take their time.</param>
public class Gauge(string name, GaugeUnit unit, Func<long> read, int interval = 1)
{
    private long m_frame = -1;
    private long m_value;

    public string Name => name;

    public GaugeUnit Unit => unit;

    public int Interval => interval;

    public long Value
    {
        get
        {
            if (m_frame != Time.FrameNumber)
            {
                (m_frame, m_value) = (Time.FrameNumber, Read());
            }
            return m_value;
        }
    }

    protected virtual long Read() => read();
}
