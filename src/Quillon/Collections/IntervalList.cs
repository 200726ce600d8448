namespace Quillon;

/// <summary>Values for ranges of keys.</summary>
public sealed class IntervalList<TKey, TValue> where TKey : IComparable<TKey>
{
    private readonly List<IntervalType> m_intervals = [];

    /// <summary>A range begins with its lower bound and ends before its upper one.</summary>
    public readonly record struct IntervalType(TKey Min, TKey Max, TValue Value)
    {
        public bool IsValid(TKey t) => t.CompareTo(Min) >= 0 && t.CompareTo(Max) < 0;
    }

    public void Add(TKey min, TKey max, TValue value) => m_intervals.Add(new IntervalType(min, max, value));

    /// <summary>The value of the first range that holds a key.</summary>
    public bool TryGetIntervalValue(TKey t, out TValue? value)
    {
        int place = m_intervals.FindIndex(interval => interval.IsValid(t));
        value = place < 0 ? default : m_intervals[place].Value;
        return place >= 0;
    }
}
