namespace Quillon.Collections;

/// <summary>Changes to lists, and choices from them.</summary>
public static class ListExtensions
{
    /// <summary>Adds what the list does not hold yet; false when it does.</summary>
    public static bool AddUnique<T>(this IList<T> list, T entry)
    {
        bool isNew = !list.Contains(entry);
        if (isNew)
        {
            list.Add(entry);
        }
        return isNew;
    }

    /// <summary>Adds all entries that the list does not hold yet; true when there were any.</summary>
    public static bool AddUniqueFromRange<T>(this IList<T> list, IReadOnlyCollection<T> entries)
    {
        bool any = false;
        foreach (T entry in entries)
        {
            any |= list.AddUnique(entry);
        }
        return any;
    }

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

    /// <summary>Takes the last element off the list.</summary>
    public static T Pop<T>(this List<T> list)
    {
        T last = list[^1];
        list.RemoveAt(list.Count - 1);
        return last;
    }

    /// <summary>Takes an element out at once, by putting the last one in its place.</summary>
    public static T SwapAndPop<T>(this List<T> list, int index)
    {
        T item = list[index];
        list[index] = list[^1];
        list.RemoveAt(list.Count - 1);
        return item;
    }

    public static bool TryFind<T>(this List<T> list, Func<T, bool> match, out T? entry) => list.TryGetIndex(list.FindIndex(new Predicate<T>(match)), out entry);

    /// <summary>Brings the list into a random order.</summary>
    public static void Shuffle<T>(this IList<T> list, Rng? random = null)
    {
        random ??= Rng.Shared;
        for (int i = list.Count - 1; i > 0; i--)
        {
            int other = random.Range(0, i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }

    /// <summary>The element whose score is nearest to 0; of equal ones the first, and none of an empty sequence.</summary>
    public static T? BestMatch<T>(this IEnumerable<T> list, Func<T, int> comparison)
    {
        (T? best, long bestScore) = (default, int.MaxValue);
        foreach (T element in list)
        {
            long score = Math.Abs((long)comparison(element));
            if (score < bestScore)
            {
                (best, bestScore) = (element, score);
            }
        }
        return best;
    }

    /// <summary>Whether an element occurs twice. The set is the caller's, to be used again.</summary>
    public static bool ContainsDuplicates<T>(this IEnumerable<T> collection, HashSet<T> hashSet)
    {
        hashSet.Clear();
        foreach (T element in collection)
        {
            if (!hashSet.Add(element))
            {
                return true;
            }
        }
        return false;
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

    public static int CountOccurrences<T>(this IEnumerable<T> collection, T item) where T : notnull => collection.CountOccurrences(element => item.Equals(element));

    /// <summary>Adds to a queue only if a condition holds.</summary>
    public static void Enqueue<T>(this Queue<T> queue, bool condition, T item)
    {
        if (condition)
        {
            queue.Enqueue(item);
        }
    }
}
