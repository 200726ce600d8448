namespace Engine;

/// <summary>Searches lists while one plays: what is looked for is handed to the function, since one that brings it along is made anew at each call.</summary>
public static class ListSearch
{
    /// <summary>The first item that fits the value, or null: <c>states.Find(name, static (state, name) => state.Name == name)</c>.</summary>
    public static T? Find<T, TValue>(this IReadOnlyList<T> items, TValue value, Func<T, TValue, bool> fits) where T : class
    {
        for (int i = 0; i < items.Count; i++)
        {
            if (fits(items[i], value))
            {
                return items[i];
            }
        }
        return null;
    }
}
