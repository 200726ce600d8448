using System.Collections.ObjectModel;
using Quillon.Collections;

namespace Quillon;

/// <summary>A list whose owner can hand out a view that nobody else changes. Places outside of the list hold nothing and take nothing.</summary>
public sealed class ReadOnlyWrapper<T>
{
    public ReadOnlyWrapper(int capacity = 0)
    {
        List = new List<T>(capacity);
        ReadOnlyCollection = List.AsReadOnly();
    }

    /// <summary>Shows what the list holds at any time.</summary>
    public ReadOnlyCollection<T> ReadOnlyCollection { get; }

    public List<T> List { get; }

    public int Count => List.Count;

    public int Capacity
    {
        get => List.Capacity;
        set => List.Capacity = value;
    }

    public T? this[int index]
    {
        get => Has(index) ? List[index] : default;
        set
        {
            if (Has(index))
            {
                List[index] = value!;
            }
        }
    }

    public void Clear() => List.Clear();

    public bool Contains(T item) => List.Contains(item);

    public void Add(T item) => List.Add(item);

    public void AddUnique(T item) => List.AddUnique(item);

    public void AddRange(IEnumerable<T> items) => List.AddRange(items);

    public void Sort(Comparison<T>? comparison = null) => List.Sort(comparison ?? Comparer<T>.Default.Compare);

    public bool Remove(T item) => List.Remove(item);

    public void RemoveAt(int index)
    {
        if (Has(index))
        {
            List.RemoveAt(index);
        }
    }

    private bool Has(int index) => index >= 0 && index < List.Count;
}
