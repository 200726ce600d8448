using System.Collections;
using System.Text;

namespace Quillon.Collections;

/// <summary>Sequences of anything, and of sequences.</summary>
public static class IEnumerableExtensions
{
    /// <summary>Whether two sequences hold the same, sequences within them included.</summary>
    public static bool EqualsDeep(this IEnumerable? collectionLhs, IEnumerable? collectionRhs)
    {
        if (ReferenceEquals(collectionLhs, collectionRhs) || collectionLhs is null || collectionRhs is null)
        {
            return ReferenceEquals(collectionLhs, collectionRhs);
        }
        return collectionLhs.Cast<object?>().SequenceEqual(collectionRhs.Cast<object?>(), DeepComparer.Shared);
    }

    /// <summary>The same number for sequences that are the same to <see cref="EqualsDeep"/>.</summary>
    public static int GetHashCodeDeep(this IEnumerable collection)
    {
        int hash = 541, place = 0;
        foreach (object? element in collection)
        {
            place++;
            hash = unchecked((hash * 397) ^ ((DeepComparer.Shared.GetHashCode(element) * place) + place));
        }
        return hash;
    }

    /// <summary>The elements as one text, which also replaces what was in the builder; without elements that one stays as it is.</summary>
    public static string Join(this IEnumerable collection, string separator = ",", string nullSubstitute = "", StringBuilder? stringBuilder = null)
    {
        string text = string.Join(separator, collection.Cast<object?>().Select(element => element?.ToString() ?? nullSubstitute));
        if (stringBuilder is not null && collection.Cast<object?>().Any())
        {
            stringBuilder.Clear().Append(text);
        }
        return text;
    }

    public static int CountOccurrences<T>(this IEnumerable<T> collection, Func<T, bool> predicate)
    {
        int count = 0;
        foreach (T element in collection)
        {
            count += predicate(element) ? 1 : 0;
        }
        return count;
    }

    /// <summary>How many elements the item itself finds equal.</summary>
    public static int CountOccurrences<T>(this IEnumerable<T> collection, T item) where T : notnull => collection.CountOccurrences(element => item.Equals(element));

    /// <summary>Two sequences side by side, as long as both go on. No extension, since the class library has one of this name.</summary>
    public static EnumerableZip<T1, T2> Zip<T1, T2>(IEnumerable<T1> collection1, IEnumerable<T2> collection2) => new(collection1, collection2);

    private sealed class DeepComparer : IEqualityComparer<object?>
    {
        public static readonly DeepComparer Shared = new();

        public new bool Equals(object? left, object? right) => left is IEnumerable a && right is IEnumerable b ? a.EqualsDeep(b) : object.Equals(left, right);

        public int GetHashCode(object? element) => element is IEnumerable sequence ? sequence.GetHashCodeDeep() : element?.GetHashCode() ?? -1;
    }
}
