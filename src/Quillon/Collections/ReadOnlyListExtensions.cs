namespace Quillon.Collections;

/// <summary>Something that can check itself.</summary>
public interface IValidatable
{
    void Validate();
}

/// <summary>Questions to lists, answered by index, so that nothing is allocated. Walks ask for the length at each step.</summary>
public static class ReadOnlyListExtensions
{
    public static bool IsNullOrEmpty<T>(this IReadOnlyCollection<T>? collection) => collection is null || collection.Count == 0;

    public static bool IsIndexValid<T>(this IReadOnlyCollection<T>? collection, int index) => collection is not null && (uint)index < (uint)collection.Count;

    /// <summary>The place of the first element for which the question is true, or -1.</summary>
    public static int FindIndex<T>(this IReadOnlyList<T> list, Func<T, bool> func)
    {
        for (int i = 0; i < list.Count; i++)
        {
            if (func(list[i]))
            {
                return i;
            }
        }
        return -1;
    }

    public static T? Find<T>(this IReadOnlyList<T> list, Func<T, bool> func) => list.FindIndex(func) is >= 0 and int i ? list[i] : default;

    public static bool Exists<T>(this IReadOnlyList<T> list, Func<T, bool> func) => list.FindIndex(func) >= 0;

    /// <summary>Fills the given list, or a new one, with all elements for which the question is true.</summary>
    public static IReadOnlyList<T> FindAll<T>(this IReadOnlyList<T> list, Func<T, bool> func, List<T>? results = null)
    {
        results ??= [];
        results.Clear();
        for (int i = 0; i < list.Count; i++)
        {
            if (func(list[i]))
            {
                results.Add(list[i]);
            }
        }
        return results;
    }

    public static List<TOutput> ConvertAll<TInput, TOutput>(this IReadOnlyList<TInput> list, Func<TInput, TOutput> converter)
    {
        var converted = new List<TOutput>(list.Count);
        for (int i = 0; i < list.Count; i++)
        {
            converted.Add(converter(list[i]));
        }
        return converted;
    }

    /// <summary>A map of the list; of two elements with one key the later one stays.</summary>
    public static Dictionary<TKey, TValue> ToLookup<TSource, TKey, TValue>(this IReadOnlyList<TSource> list, Func<TSource, TKey> keySelector, Func<TSource, TValue> valueSelector, IEqualityComparer<TKey>? comparer = null) where TKey : notnull
    {
        var map = new Dictionary<TKey, TValue>(list.Count, comparer);
        for (int i = 0; i < list.Count; i++)
        {
            map[keySelector(list[i])] = valueSelector(list[i]);
        }
        return map;
    }

    public static void CopyTo<T>(this IReadOnlyList<T> list, T[] destination, int startIndex = 0)
    {
        for (int i = 0; i < list.Count; i++)
        {
            destination[startIndex + i] = list[i];
        }
    }

    public static bool TryGetIndex<T>(this IReadOnlyList<T> list, int index, out T? result)
    {
        bool valid = list.IsIndexValid(index);
        result = valid ? list[index] : default;
        return valid;
    }

    public static bool TryGetFirst<T>(this IReadOnlyList<T> list, out T? result) => list.TryGetIndex(0, out result);

    public static bool TryGetLast<T>(this IReadOnlyList<T> list, out T? result) => list.TryGetIndex(list.Count - 1, out result);

    /// <summary>The place of an equal element in a sorted list, or the complement of the place where it belongs.</summary>
    public static int BinarySearch<T>(this IReadOnlyList<T> sortedList, T value) where T : IComparable<T>
    {
        (int low, int high) = (0, sortedList.Count - 1);
        while (low <= high)
        {
            int middle = (low + high) / 2, order = value.CompareTo(sortedList[middle]);
            if (order == 0)
            {
                return middle;
            }
            (low, high) = order < 0 ? (low, middle - 1) : (middle + 1, high);
        }
        return ~low;
    }

    /// <summary>The equal element of a sorted list, or the nearer one of its neighbours.</summary>
    /// <param name="sortedList">The list.</param>
    /// <param name="value">The value to look for.</param>
    /// <param name="closestComparison">How far apart two values are, the larger one first; without it all neighbours are equally near.</param>
    /// <param name="midpointRoundUp">Which one to take when both are equally near.</param>
    public static T BinarySearchClosest<T>(this IReadOnlyList<T> sortedList, T value, bool midpointRoundUp, Func<T, T, int>? closestComparison = null) where T : IComparable<T>
    {
        int found = sortedList.BinarySearch(value), above = ~found;
        if (found >= 0 || above == 0)
        {
            return sortedList[Math.Max(found, 0)];
        }
        if (above == sortedList.Count)
        {
            return sortedList[^1];
        }
        (T lower, T upper) = (sortedList[above - 1], sortedList[above]);
        int toLower = closestComparison?.Invoke(value, lower) ?? value.CompareTo(lower), toUpper = closestComparison?.Invoke(upper, value) ?? upper.CompareTo(value);
        return toLower < toUpper || (toLower == toUpper && !midpointRoundUp) ? lower : upper;
    }

    public static void Validate<T>(this IReadOnlyList<T> validatables) where T : IValidatable
    {
        foreach (T validatable in validatables)
        {
            validatable.Validate();
        }
    }
}
