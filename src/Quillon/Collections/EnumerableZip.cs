using System.Collections;

namespace Quillon.Collections;

/// <summary>Two sequences side by side. They are walked anew each time.</summary>
public readonly struct EnumerableZip<T1, T2>(IEnumerable<T1> collection1, IEnumerable<T2> collection2) : IEnumerable<(T1 First, T2 Second)>
{
    private readonly IEnumerable<T1> m_collection1 = collection1;
    private readonly IEnumerable<T2> m_collection2 = collection2;

    public IEnumerator<(T1 First, T2 Second)> GetEnumerator()
    {
        using IEnumerator<T1> first = m_collection1.GetEnumerator();
        using IEnumerator<T2> second = m_collection2.GetEnumerator();
        while (first.MoveNext() && second.MoveNext())
        {
            yield return (first.Current, second.Current);
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
