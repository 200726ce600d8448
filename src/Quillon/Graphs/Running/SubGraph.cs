namespace Quillon.Graphs;

/// <summary>A graph that an element of another one runs for the same user, and where that begins. It is looked for once, when it is first needed; a missing one is told once, and nothing runs.</summary>
internal sealed class SubGraph<TGraph, TStart> where TGraph : class, IGraph where TStart : class
{
    private readonly GraphManager<TGraph> m_manager;
    private readonly Func<TGraph, DynamicIdentifier, TStart?> m_findStart;
    private readonly DynamicIdentifier m_start;
    private bool m_isSought;

    public SubGraph(GraphManager<TGraph> manager, DynamicIdentifier name, DynamicIdentifier start, Func<TGraph, DynamicIdentifier, TStart?> findStart)
    {
        (m_manager, Name, m_start, m_findStart) = (manager, name, start, findStart);
        manager.InitialiseAction += Find;
    }

    public DynamicIdentifier Name { get; }

    public string StartName => m_start.Name;

    public TGraph? Graph
    {
        get
        {
            Find();
            return field;
        }
        private set;
    }

    /// <summary>The element to begin with; null for the graph's own.</summary>
    public TStart? Start { get; private set; }

    private void Find()
    {
        if (m_isSought)
        {
            return;
        }
        m_isSought = true;
        m_manager.InitialiseAction -= Find;
        if (!m_manager.TryGet(Name, out TGraph? graph))
        {
            QXOutput.LogError($"There is no {typeof(TGraph).Name} '{Name}'");
        }
        else if (m_start.Id != DynamicNameLookup.DefaultId && (Start = m_findStart(graph, m_start)) is null)
        {
            QXOutput.LogError($"The {typeof(TGraph).Name} '{Name}' has no '{m_start}'");
        }
        else
        {
            Graph = graph;
        }
    }
}
