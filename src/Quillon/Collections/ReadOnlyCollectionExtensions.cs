namespace Quillon.Collections;

public static class ReadOnlyCollectionExtensions
{
    public static bool IsNullOrEmpty<T>(this IReadOnlyCollection<T>? collection) => collection is null || collection.Count == 0;
}
