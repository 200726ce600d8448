using System.Collections;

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

    /// <summary>The elements as one text.</summary>
    public static string Join(this IEnumerable collection, string separator = ",", string nullSubstitute = "") =>
        string.Join(separator, collection.Cast<object?>().Select(element => element?.ToString() ?? nullSubstitute));

    private sealed class DeepComparer : IEqualityComparer<object?>
    {
        public static readonly DeepComparer Shared = new();

        public new bool Equals(object? left, object? right) => left is IEnumerable a && right is IEnumerable b ? a.EqualsDeep(b) : object.Equals(left, right);

        public int GetHashCode(object? element) => element is IEnumerable sequence ? sequence.GetHashCodeDeep() : element?.GetHashCode() ?? -1;
    }
}
