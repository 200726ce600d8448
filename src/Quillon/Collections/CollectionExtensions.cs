namespace Quillon.Collections;

public static class CollectionExtensions
{
    /// <summary>Whether there is a collection with an element at this place.</summary>
    public static bool IsIndexValid<T>(this IReadOnlyCollection<T>? collection, int index) => collection is not null && index >= 0 && index < collection.Count;

    /// <summary>Adds every element; a missing range is reported and changes nothing.</summary>
    public static void AddRange<T>(this ICollection<T> collection, IEnumerable<T>? range)
    {
        if (range is null)
        {
            QXOutput.LogError("Provided range to add is null.");
            return;
        }
        foreach (T element in range)
        {
            collection.Add(element);
        }
    }
}
