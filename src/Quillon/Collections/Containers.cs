namespace Quillon;

/// <summary>A tree whose newest children come first.</summary>
public sealed class NodeTree<T>(T data, NodeTree<T>? parent = null)
{
    private readonly List<NodeTree<T>> m_children = [];

    public T Data => data;

    public NodeTree<T>? Parent => parent;

    public NodeTree<T> AddChild(T childData)
    {
        var child = new NodeTree<T>(childData, this);
        m_children.Insert(0, child);
        return child;
    }

    public NodeTree<T>? FindChild(Predicate<T> predicate) => m_children.Find(child => predicate(child.Data));
}

/// <summary>Values for ranges of keys; a range begins with its lower bound and ends before its upper one.</summary>
public sealed class IntervalList<TKey, TValue> where TKey : IComparable<TKey>
{
    private readonly List<(TKey Min, TKey Max, TValue Value)> m_intervals = [];

    public void Add(TKey min, TKey max, TValue value) => m_intervals.Add((min, max, value));

    /// <summary>The value of the first range that holds a key.</summary>
    public bool TryGetIntervalValue(TKey t, out TValue? value)
    {
        int place = m_intervals.FindIndex(interval => t.CompareTo(interval.Min) >= 0 && t.CompareTo(interval.Max) < 0);
        value = place < 0 ? default : m_intervals[place].Value;
        return place >= 0;
    }
}

/// <summary>A value for each quality of a feature.</summary>
public sealed class PerformanceFeature<T>(string feature, params (QualityLevel Level, T Setting)[] qualityAttributes)
{
    private readonly SystemRef<ScalablePerformance> m_scalablePerformanceRef = ProcessManager.GetSystemRef<ScalablePerformance>();

    /// <summary>The value for the profile in force, if it says something about the feature.</summary>
    public bool TryGet(out T? qualitySetting)
    {
        QualityLevel? level = m_scalablePerformanceRef.GetSafe().OrNull()?.ActiveProfile.OrNull()?.GetAttribute(feature)?.Level;
        int place = Array.FindIndex(qualityAttributes, attribute => attribute.Level == level);
        qualitySetting = place < 0 ? default : qualityAttributes[place].Setting;
        return place >= 0;
    }
}
