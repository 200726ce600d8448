namespace Engine;

/// <summary>Keeps the latest values of a <see cref="Gauge"/>, one a frame, as long as it runs.</summary>
/// <param name="gauge">None if this machine cannot measure what is asked for.</param>
/// <param name="capacity">How many values it keeps.</param>
public sealed class Recorder(Gauge? gauge, int capacity) : IDisposable
{
    private static readonly List<Recorder> s_running = [];

    private readonly long[] m_values = new long[capacity];
    private int m_next;

    public bool IsValid => gauge is not null;

    public GaugeUnit Unit => gauge?.Unit ?? GaugeUnit.Undefined;

    public int Capacity => m_values.Length;

    /// <summary>How many values it holds.</summary>
    public int Count { get; private set; }

    public long LastValue => Count == 0 ? 0 : this[Count - 1];

    /// <summary>One of the held values, the oldest first.</summary>
    public long this[int index] => m_values[(m_next - Count + index + Capacity) % Capacity];

    public void Start()
    {
        if (IsValid && !s_running.Contains(this))
        {
            _ = gauge!.Value;                                               // what has grown until now is not this frame's
            s_running.Add(this);
        }
    }

    public void Stop() => s_running.Remove(this);

    /// <summary>Forgets the held values.</summary>
    public void Clear() => (Count, m_next) = (0, 0);

    public void Dispose() => Stop();

    /// <summary>Reads the gauges of all that run. A frame begins with it, so that each value is that of a whole frame.</summary>
    internal static void RunAll()
    {
        foreach (Recorder recorder in s_running)
        {
            recorder.Record();
        }
    }

    internal static void Reset() => s_running.Clear();

    private void Record()
    {
        if (Count == 0 || Time.FrameNumber % gauge!.Interval == 0)
        {
            m_values[m_next] = gauge!.Value;
            m_next = (m_next + 1) % Capacity;
            Count = Math.Min(Count + 1, Capacity);
        }
    }
}
