namespace Server.Faults;

/// <summary>The faults that are still to come.</summary>
public sealed class FaultList
{
    private readonly Lock m_lock = new();
    private readonly List<Entry> m_entries = [];

    /// <summary>Lets the next calls of a path go wrong.</summary>
    public void Add(string path, Fault fault, int times = 1) => Insert(new Entry(path, fault, times));

    /// <summary>Lets every call go wrong that the fault concerns, until <see cref="Clear"/>.</summary>
    public void Add(Fault fault) => Insert(new Entry(null, fault, int.MaxValue));

    public void Clear()
    {
        lock (m_lock)
        {
            m_entries.Clear();
        }
    }

    /// <summary>The fault that this call has to suffer, or null.</summary>
    internal Fault? Take(string path)
    {
        lock (m_lock)
        {
            if (m_entries.Find(entry => entry.Path == path || (entry.Path is null && Concerns(entry.Fault, path))) is not { } found)
            {
                return null;
            }
            m_entries.Remove(found);
            if (found.Times > 1)
            {
                m_entries.Insert(0, found with { Times = found.Times - 1 });
            }
            return found.Fault;
        }
    }

    private void Insert(Entry entry)
    {
        lock (m_lock)
        {
            m_entries.Add(entry);
        }
    }

    private static bool Concerns(Fault fault, string path) => fault.What is not (Fault.Kind.Ban or Fault.Kind.Conflict) || path == GameServer.LoginPath;

    private sealed record Entry(string? Path, Fault Fault, int Times);
}
