namespace Quillon.Graphs;

/// <summary>
/// Searches a graph for a goal and the way to it. Nodes are looked at in the order in which they were found, until there are none left;
/// a cheaper way to a known node corrects its cost and where it was reached from. One machine serves one search.
/// </summary>
public sealed class AStarMachine<T>
{
    /// <summary>A graph without end must not stop the game.</summary>
    private const int MaxIterations = 99999;

    private readonly List<AStarNode> m_openList = [];
    private readonly List<AStarNode> m_closedList = [];

    public enum AStarResult { NotStarted, PathFound, PathFailed }

    /// <summary>The graph, as the search asks for it.</summary>
    public interface AStarInterface
    {
        T[] GetStartNodes();

        bool IsGoal(T node);

        T[] GetNeighbours(T node);

        /// <summary>What it costs to go from one node to its neighbour.</summary>
        float GetScore(T from, T to);

        /// <summary>Whether two values are the same node.</summary>
        bool IsEqual(T a, T b);

        /// <summary>Comes when the search looks at a node.</summary>
        void OnRemoveFromOpenList(AStarNode node, AStarMachine<T> aStarMachine);
    }

    public AStarResult Result { get; private set; }

    /// <summary>The first goal that was reached; its way leads back over the previous nodes.</summary>
    public AStarNode? ResultNode { get; private set; }

    public IReadOnlyList<AStarNode> OpenList => m_openList;

    /// <summary>All nodes that were looked at; the cheapest first once the search has ended.</summary>
    public IReadOnlyList<AStarNode> ClosedList => m_closedList;

    public void PerformAStar(AStarInterface aStarInterface)
    {
        foreach (T start in aStarInterface.GetStartNodes())
        {
            if (Find(m_openList, start, aStarInterface) is null)
            {
                m_openList.Add(new AStarNode(start, null, 0));
            }
        }
        for (int i = 0; m_openList.Count > 0; i++)
        {
            if (i == MaxIterations)
            {
                Result = AStarResult.PathFailed;
                return;
            }
            AStarNode node = m_openList[0];
            m_openList.RemoveAt(0);
            m_closedList.Add(node);
            aStarInterface.OnRemoveFromOpenList(node, this);
            ResultNode ??= aStarInterface.IsGoal(node.Data) ? node : null;
            Expand(node, aStarInterface);
        }
        m_closedList.Sort(CompareRoughly);
        Result = ResultNode is null ? AStarResult.PathFailed : AStarResult.PathFound;
    }

    private void Expand(AStarNode node, AStarInterface aStarInterface)
    {
        foreach (T neighbour in aStarInterface.GetNeighbours(node.Data))
        {
            float score = node.fScore + aStarInterface.GetScore(node.Data, neighbour);
            if ((Find(m_closedList, neighbour, aStarInterface) ?? Find(m_openList, neighbour, aStarInterface)) is not { } known)
            {
                m_openList.Add(new AStarNode(neighbour, node, score));
            }
            else if (score < known.fScore)
            {
                (known.PreviousNode, known.fScore) = (node, score);
            }
        }
    }

    private static AStarNode? Find(List<AStarNode> nodes, T state, AStarInterface aStarInterface)
    {
        foreach (AStarNode node in nodes)
        {
            if (aStarInterface.IsEqual(node.Data, state))
            {
                return node;
            }
        }
        return null;
    }

    /// <summary>Costs that differ by less than a thousandth are the same.</summary>
    private static int CompareRoughly(AStarNode a, AStarNode b) => (int)Math.Clamp((a.fScore - b.fScore) * 1000d, int.MinValue, int.MaxValue);

    /// <summary>A node that was found: what it costs to get there, and from where.</summary>
    public sealed class AStarNode(T data, AStarNode? previousNode, float score) : IComparable
    {
        public AStarNode? PreviousNode { get; internal set; } = previousNode;

        public float fScore { get; internal set; } = score;

        public T Data => data;

        public int CompareTo(object? obj) => fScore.CompareTo(((AStarNode)obj!).fScore);
    }
}
