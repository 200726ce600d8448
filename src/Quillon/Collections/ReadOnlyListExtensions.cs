namespace Quillon.Collections;

/// <summary>Questions to lists, answered by index, so that nothing is allocated. Walks ask for the length at each step.</summary>
public static class ReadOnlyListExtensions
{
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

    /// <summary>The first element for which the question is true, or the default value.</summary>
    public static T? Find<T>(this IReadOnlyList<T> list, Func<T, bool> func)
    {
        for (int i = 0; i < list.Count; i++)
        {
            T element = list[i];
            if (func(element))
            {
                return element;
            }
        }
        return default;
    }

    /// <summary>Fills the given list, or a new one, with all elements for which the question is true.</summary>
    public static IReadOnlyList<T> FindAll<T>(this IReadOnlyList<T> list, Func<T, bool> func, List<T>? results = null)
    {
        results ??= [];
        results.Clear();
        for (int i = 0; i < list.Count; i++)
        {
            T element = list[i];
            if (func(element))
            {
                results.Add(element);
            }
        }
        return results;
    }

    public static bool Exists<T>(this IReadOnlyList<T> list, Func<T, bool> func) => list.FindIndex(func) >= 0;

    public static bool Contains<T>(this IReadOnlyList<T> list, T element)
    {
        for (int i = 0; i < list.Count; i++)
        {
            if (EqualityComparer<T>.Default.Equals(list[i], element))
            {
                return true;
            }
        }
        return false;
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
    public static Dictionary<TKey, TValue> ToDictionary<TSource, TKey, TValue>(this IReadOnlyList<TSource> list, Func<TSource, TKey> keySelector, Func<TSource, TValue> valueSelector, IEqualityComparer<TKey>? comparer = null) where TKey : notnull
    {
        var map = new Dictionary<TKey, TValue>(list.Count, comparer);
        for (int i = 0; i < list.Count; i++)
        {
            TSource element = list[i];
            map[keySelector(element)] = valueSelector(element);
        }
        return map;
    }

    public static void CopyTo<T>(this IReadOnlyList<T> list, T[] destination, int startIndex)
    {
        for (int i = 0; i < list.Count; i++)
        {
            destination[startIndex + i] = list[i];
        }
    }

    public static T First<T>(this IReadOnlyList<T> list) => list[0];

    public static T Last<T>(this IReadOnlyList<T> list) => list[list.Count - 1];

    public static T? FirstOrDefault<T>(this IReadOnlyList<T> list) => list.TryGetFirst(out T? result) ? result : default;

    public static T? LastOrDefault<T>(this IReadOnlyList<T> list) => list.TryGetLast(out T? result) ? result : default;

    public static T? ElementAtOrDefault<T>(this IReadOnlyList<T> list, int index) => list.TryGetIndex(index, out T? result) ? result : default;

    public static bool TryGetIndex<T>(this IReadOnlyList<T> list, int index, out T? result)
    {
        bool valid = index >= 0 && index < list.Count;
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
    /// <param name="closestComparison">How far apart two values are; the larger one comes first.</param>
    /// <param name="midpointRoundUp">Which one to take when both are equally near.</param>
    public static T BinarySearchClosest<T>(this IReadOnlyList<T> sortedList, T value, Func<T, T, int> closestComparison, bool midpointRoundUp) where T : IComparable<T>
    {
        int found = sortedList.BinarySearch(value), above = ~found;
        if (found >= 0 || above == 0)
        {
            return sortedList[Math.Max(found, 0)];
        }
        T lower = sortedList[above - 1];
        if (above == sortedList.Count)
        {
            return lower;
        }
        T upper = sortedList[above];
        int toLower = closestComparison(value, lower), toUpper = closestComparison(upper, value);
        return toLower < toUpper || (toLower == toUpper && !midpointRoundUp) ? lower : upper;
    }

    /// <summary>The same for values that only know which one is larger: mostly both neighbours are equally near then.</summary>
    public static T BinarySearchClosest<T>(this IReadOnlyList<T> sortedList, T value, bool midpointRoundUp) where T : IComparable<T> =>
        sortedList.BinarySearchClosest(value, static (a, b) => a.CompareTo(b), midpointRoundUp);

    public static void Validate<TValidatable>(this IReadOnlyList<TValidatable> validatables) where TValidatable : IValidatable
    {
        foreach (TValidatable validatable in validatables)
        {
            validatable.Validate();
        }
    }
}
