namespace Quillon.Collections;

/// <summary>Choices from collections.</summary>
public static class CollectionUtils
{
    /// <summary>The element whose score is nearest to 0; of equal ones the first, and none of an empty sequence.</summary>
    public static T? BestMatch<T>(IEnumerable<T> list, Func<T, int> comparison)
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
    public static bool ContainsDuplicates<T>(IEnumerable<T> collection, HashSet<T> hashSet)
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

    public static void Shuffle<T>(List<T> list) => list.Shuffle();
}
