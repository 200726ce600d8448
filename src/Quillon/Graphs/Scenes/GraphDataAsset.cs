using System.Collections;

namespace Quillon.Graphs;

/// <summary>Names a definition and the graph to use from it. It is built for the first who holds the asset, and let go with the last one.</summary>
public abstract class GraphDataAsset<TGraph> : DataAssetWithReset where TGraph : class, IGraph
{
    private readonly string m_name = "";
    private readonly bool m_isOverwriteOk = false;
    private readonly bool m_reuseExisting = false;
    private readonly bool m_releaseOnDestroy = true;

    /// <summary>Held so that the graph's elements find them by their names.</summary>
    private readonly DataAsset[] m_referencedDataAssets = [];

    /// <summary>The definition's file in the content.</summary>
    private readonly string m_relativePathToJSON = "";

    /// <summary>A definition of the asset's own, in place of a file.</summary>
    private readonly string m_embeddedJSON = "";
    private Dictionary<string, TGraph>? m_graphs;
    private bool m_isBuilding;
    private int m_refCount;

    /// <summary>Comes when the definition was built.</summary>
    public event Action<GraphDataAsset<TGraph>>? OnInitialisationComplete;

    /// <summary>The asset's own graph; null when there is none, or not yet.</summary>
    public TGraph? Graph { get; private set; }

    protected abstract string Kind { get; }

    protected abstract GraphManager<TGraph> Manager { get; }

    private string Place => $"DataAsset: {Name}, File: {(m_relativePathToJSON.Length > 0 ? m_relativePathToJSON : "Embedded JSON")}";

    /// <summary>Steps that hold the asset once more, and end when its graphs are there.</summary>
    public IEnumerator Acquire()
    {
        m_refCount++;
        if (!m_isBuilding && Graph is null)
        {
            m_isBuilding = true;
            RoutineUtils.RunRoutine(Build());                       // goes on also when whoever asked first has gone
        }
        while (m_isBuilding)
        {
            yield return null;
        }
    }

    /// <summary>Another graph of the same definition.</summary>
    public TGraph? GetByName(string name)
    {
        TGraph? found = m_graphs?.GetValueOrDefault(name);
        if (m_graphs is not null && found is null)
        {
            QXOutput.LogError($"Failed to find {Kind} with name '{name}'. DataAsset: {Name}");
        }
        return found;
    }

    public void Release()
    {
        if (m_refCount > 0 && --m_refCount == 0)
        {
            LetGoUnheld();
        }
    }

    protected abstract IEnumerator Build(string embedded, string path, Action<Dictionary<string, TGraph>?, List<string>?> onDone, bool reuseExisting, bool isOverwriteOk);

    private IEnumerator Build()
    {
        yield return Build(m_embeddedJSON, m_relativePathToJSON, Take, m_reuseExisting, m_isOverwriteOk);
        m_isBuilding = false;
        OnInitialisationComplete?.Invoke(this);
        if (m_refCount == 0)
        {
            LetGoUnheld();
        }
    }

    /// <summary>A definition with a mistake is refused whole.</summary>
    private void Take(Dictionary<string, TGraph>? graphs, List<string>? errors)
    {
        if (errors is { Count: > 0 })
        {
            LetGo(graphs);
            QXOutput.LogError($"Errors occurred when creating {Kind}. {Place}");
            return;
        }
        m_graphs = graphs;
        Graph = graphs?.GetValueOrDefault(m_name);
        if (Graph is null)
        {
            QXOutput.LogError(graphs is not { Count: > 0 } ? $"Loaded {Kind} JSON contains no {Kind}s. {Place}"
                : m_name.Length == 0 ? $"{Kind} name has not been specified. {Place}" : $"Failed to find {Kind} with name '{m_name}'. {Place}");
        }
    }

    private void LetGoUnheld()
    {
        if (m_releaseOnDestroy)
        {
            LetGo(m_graphs);
            (Graph, m_graphs) = (null, null);
        }
    }

    private void LetGo(Dictionary<string, TGraph>? graphs)
    {
        foreach (TGraph graph in graphs?.Values ?? Enumerable.Empty<TGraph>())
        {
            Manager.Release(graph.Id);
        }
    }
}
