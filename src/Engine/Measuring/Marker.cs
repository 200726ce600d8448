using System.Diagnostics;

namespace Engine;

/// <summary>Times a piece of the main thread's work: <c>using (marker.Measure()) …</c>. All that was measured within a frame is added up.</summary>
public sealed class Marker(string name) : Gauge(name, GaugeUnit.Nanoseconds, static () => 0)
{
    private long m_frame;
    private long m_runningTicks;
    private long m_lastTicks;

    public Scope Measure() => new(this, Stopwatch.GetTimestamp());

    protected override long Read()
    {
        TurnToFrame();
        return (long)(m_lastTicks * (1e9 / Stopwatch.Frequency));
    }

    private void Add(long ticks)
    {
        TurnToFrame();
        m_runningTicks += ticks;
    }

    private void TurnToFrame()
    {
        if (m_frame != Time.FrameNumber)
        {
            m_lastTicks = m_frame == Time.FrameNumber - 1 ? m_runningTicks : 0;
            (m_runningTicks, m_frame) = (0, Time.FrameNumber);
        }
    }

    /// <summary>Ends the measurement with the block that it stands for.</summary>
    public readonly ref struct Scope(Marker marker, long begun)
    {
        public void Dispose() => marker.Add(Stopwatch.GetTimestamp() - begun);
    }
}
