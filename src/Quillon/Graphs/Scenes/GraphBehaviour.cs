using System.Collections;

namespace Quillon.Graphs;

/// <summary>Runs a graph of an asset for all who have joined.</summary>
public abstract class GraphBehaviour<TGraph> : Component where TGraph : class, IGraph
{
    private readonly GraphDataAsset<TGraph>? m_asset = null;

    /// <summary>Another graph of the asset's definition, in place of the asset's own.</summary>
    private readonly string m_overrideName = "";
    private readonly List<IGraphUser> m_users = [];
    private readonly List<IGraphUser> m_walked = [];
    private bool m_isAcquired;

    /// <summary>The graph that runs, or null.</summary>
    public TGraph? Graph { get; private set; }

    /// <summary>With its article, as messages name it.</summary>
    protected abstract string KindOfAsset { get; }

    /// <summary>Lets somebody join; users who come before the graph run once it is there.</summary>
    public void AddUser(IGraphUser user)
    {
        m_users.Add(user);
        OnJoined(user);
    }

    /// <param name="user">Who leaves.</param>
    /// <param name="clearUser">Its place in the graph is forgotten.</param>
    public void RemoveUser(IGraphUser user, bool clearUser)
    {
        m_users.Remove(user);
        OnLeft(user);
        if (clearUser && Graph is { } graph)
        {
            ClearUser(graph, user);
        }
    }

    /// <summary>Steps that hold the asset and take the graph from it.</summary>
    protected IEnumerator Acquire()
    {
        if (m_asset.OrNull() is not { } asset)
        {
            QXOutput.LogError($"You must specify {KindOfAsset} asset to use. Behaviour: {Name}", this);
            yield break;
        }
        if (m_isAcquired)
        {
            yield break;
        }
        m_isAcquired = true;
        yield return asset.Acquire();
        Graph = m_overrideName.Length > 0 ? asset.GetByName(m_overrideName) : asset.Graph;
        OnArrived();
    }

    protected override void Update() => Step(Time.Delta, GraphUpdateType.Update);

    protected override void FixedUpdate() => Step(Time.FixedStep, GraphUpdateType.FixedUpdate);

    protected override void LateUpdate() => Step(Time.Delta, GraphUpdateType.LateUpdate);

    protected override void OnDestroy()
    {
        if (m_isAcquired)
        {
            m_asset.OrNull()?.Release();
        }
    }

    protected abstract bool UpdatesOnType(GraphUpdateType type);

    protected abstract void UpdateUser(TGraph graph, IGraphUser user, GraphUpdateContext context);

    protected abstract void ClearUser(TGraph graph, IGraphUser user);

    protected virtual void OnJoined(IGraphUser user)
    {
    }

    protected virtual void OnLeft(IGraphUser user)
    {
    }

    protected virtual void OnArrived()
    {
    }

    /// <summary>Users may join and leave meanwhile.</summary>
    private void Step(float delta, GraphUpdateType type)
    {
        if (Graph is not { } graph || !UpdatesOnType(type))
        {
            return;
        }
        m_walked.Clear();
        m_walked.AddRange(m_users);
        foreach (IGraphUser user in m_walked)
        {
            if (m_users.Contains(user))
            {
                UpdateUser(graph, user, new GraphUpdateContext(delta, type));
            }
        }
    }
}
