namespace Engine;

/// <summary>Lists for a moment's use, so that passing through components allocates nothing.</summary>
internal static class Pool<T>
{
    private static readonly Stack<List<T>> s_free = [];

    public static List<T> Take() => s_free.TryPop(out List<T>? list) ? list : [];

    public static void Return(List<T> list)
    {
        list.Clear();
        s_free.Push(list);
    }
}
