using System.Diagnostics.CodeAnalysis;

namespace Quillon.Graphs;

/// <summary>Knows the graphs of one kind by their names, and counts who holds them. One that nobody holds any more is forgotten.</summary>
public abstract class GraphManager<TGraph> : ISystem where TGraph : class, IGraph
{
    private readonly Dictionary<DynamicIdentifier, ValueRefCounter<TGraph>> m_graphs = [];

    /// <summary>Comes once, when all graphs of a start are there.</summary>
    public event Action? InitialiseAction;

    public IEnumerable<TGraph> Graphs => m_graphs.Values.Select(static counted => counted.Reference);

    /// <summary>Takes a new graph in, held once.</summary>
    /// <exception cref="InvalidOperationException">The name is taken, and must not be taken over.</exception>
    public void Add(TGraph graph, bool isOverwriteOk)
    {
        bool isKnown = m_graphs.TryGetValue(graph.Id, out ValueRefCounter<TGraph> known);
        if (isKnown && !isOverwriteOk)
        {
            throw new InvalidOperationException($"{Kind} with the following id already exists in the {Kind}Manager: '{graph.Id.Name}'");
        }
        m_graphs[graph.Id] = new ValueRefCounter<TGraph>(graph, known.RefCount + 1);
    }

    /// <summary>Holds a graph once more.</summary>
    public bool TryAcquire(DynamicIdentifier id, [NotNullWhen(true)] out TGraph? graph)
    {
        if (TryGet(id, out graph))
        {
            m_graphs[id] = new ValueRefCounter<TGraph>(graph, m_graphs[id].RefCount + 1);
        }
        return graph is not null;
    }

    /// <summary>Lets a graph go once; true when that was the last time.</summary>
    public bool Release(DynamicIdentifier id)
    {
        if (!m_graphs.TryGetValue(id, out ValueRefCounter<TGraph> counted))
        {
            return false;
        }
        if (counted.RefCount <= 1)
        {
            return m_graphs.Remove(id);
        }
        m_graphs[id] = counted with { RefCount = counted.RefCount - 1 };
        return false;
    }

    public bool TryGet(DynamicIdentifier id, [NotNullWhen(true)] out TGraph? graph)
    {
        graph = m_graphs.TryGetValue(id, out ValueRefCounter<TGraph> counted) ? counted.Reference : null;
        return graph is not null;
    }

    public void Clear() => m_graphs.Clear();

    /// <summary>Lets elements that lead to other graphs look for them now, and not only when they are first needed.</summary>
    public void Initialise()
    {
        Action? waiting = InitialiseAction;
        InitialiseAction = null;
        waiting?.Invoke();
    }

    /// <summary>What messages call such a graph.</summary>
    protected abstract string Kind { get; }
}
