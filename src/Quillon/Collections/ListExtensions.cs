namespace Quillon.Collections;

/// <summary>Changes to lists.</summary>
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

    /// <summary>The first element for which the question is true.</summary>
    public static bool TryFind<T>(this List<T> list, Func<T, bool> match, out T? entry) => list.TryGetIndex(list.FindIndex(new Predicate<T>(match)), out entry);

    /// <summary>Brings the list into a random order.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        for (int i = list.Count - 1; i > 0; i--)
        {
            int other = Rng.Shared.Range(0, i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }

    /// <summary>Brings the list into the order that the generator's next numbers give.</summary>
    public static void Shuffle<T>(this IList<T> list, Rng random)
    {
        for (int i = 0; i < list.Count - 1; i++)
        {
            int other = random.Range(i, list.Count);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
