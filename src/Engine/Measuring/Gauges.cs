namespace Engine;

/// <summary>All figures that can be followed by name: those of the engine, and what the game adds.</summary>
public static class Gauges
{
    /// <summary>Where reading takes longer than a frame should.</summary>
    private const int Seldom = 15;

    internal static readonly Marker
        MainLoop = new("Main Loop"),
        FixedUpdate = new("Fixed Component Update"),
        Contacts = new("Physics Simulate"),
        Update = new("Script Component Step"),
        Routines = new("Routines Delayed Calls"),
        LateUpdate = new("Late Script Component Step");

    private static readonly Dictionary<string, Gauge> s_all = new Gauge[]
    {
        MainLoop, FixedUpdate, Contacts, Update, Routines, LateUpdate,
        new("GC Collect", GaugeUnit.Nanoseconds, new Growth(static () => GC.GetTotalPauseDuration().Ticks * TimeSpan.NanosecondsPerTick).Read),
        new("Managed JIT", GaugeUnit.Nanoseconds, new Growth(static () => System.Runtime.JitInfo.GetCompilationTime(currentThread: true).Ticks * TimeSpan.NanosecondsPerTick).Read),
        new("GC Allocated In Frame", GaugeUnit.Bytes, new Growth(static () => GC.GetAllocatedBytesForCurrentThread()).Read),
        new("GC Used Memory", GaugeUnit.Bytes, static () => GC.GetTotalMemory(forceFullCollection: false)),
        new("GC Reserved Memory", GaugeUnit.Bytes, static () => GC.GetGCMemoryInfo().TotalCommittedBytes, Seldom),
        new("System Used Memory", GaugeUnit.Bytes, static () => Environment.WorkingSet, Seldom),
        new("Scene Object Count", GaugeUnit.Count, CountObjects, Seldom),
    }.ToDictionary(static gauge => gauge.Name);

    /// <summary>The gauge of a name, or null if nobody here measures that.</summary>
    public static Gauge? Find(string? name) => name is null ? null : s_all.GetValueOrDefault(name);

    /// <summary>Makes a figure known by its name; one of the same name is replaced.</summary>
    public static void Add(Gauge gauge) => s_all[gauge.Name] = gauge;

    private static long CountObjects()
    {
        List<Transform> objects = Pool<Transform>.Take();
        Scenes.FindComponents(includeInactive: true, objects);
        int count = objects.Count;
        Pool<Transform>.Return(objects);
        return count;
    }

    /// <summary>Tells by how much a total has grown since it was last asked.</summary>
    private sealed class Growth(Func<long> total)
    {
        private long m_before = total();

        public long Read()
        {
            long before = m_before;
            m_before = total();
            return m_before - before;
        }
    }
}
