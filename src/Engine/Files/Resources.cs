namespace Engine;

/// <summary>Finds assets by name. Each kind of asset has a loader of its own.</summary>
public static class Resources
{
    private static readonly Dictionary<Type, Func<string, object?>> s_loaders = [];
    private static readonly Dictionary<(Type, string), object> s_loaded = [];

    /// <summary>Tells how assets of a kind are loaded; the loader answers null for a name that it does not know.</summary>
    public static void Register<T>(Func<string, T?> loader) where T : class => s_loaders[typeof(T)] = loader;

    public static bool IsAsset(Type type) => s_loaders.ContainsKey(KindOf(type));

    /// <summary>All assets of a kind that something has loaded so far.</summary>
    public static IEnumerable<T> Loaded<T>() where T : class => s_loaded.Values.OfType<T>().Where(EngineObject.IsAlive);

    /// <summary>The asset, or null and an error in the log when it is missing.</summary>
    public static T? Load<T>(string name) where T : class => (T?)Load(typeof(T), name);

    public static object? Load(Type type, string name)
    {
        object? found = Find(type, name);
        if (found is null)
        {
            Log.Error($"There is no {type.Name} '{name}'");
        }
        return found;
    }

    /// <summary>The asset, or null when the game may do without it.</summary>
    public static T? Find<T>(string name) where T : class => (T?)Find(typeof(T), name);

    /// <summary>Forgets what was loaded and can be loaded again.</summary>
    public static void Clear() => s_loaded.Clear();

    private static object? Find(Type type, string name)
    {
        Type kind = KindOf(type);
        if (!s_loaded.TryGetValue((kind, name), out object? found) || !EngineObject.IsAlive(found))
        {
            found = s_loaders.TryGetValue(kind, out Func<string, object?>? loader) ? loader(name) : null;
            if (found is not null)
            {
                s_loaded[(kind, name)] = found;
            }
        }
        return type.IsInstanceOfType(found) ? found : null;
    }

    /// <summary>Data assets of all classes share one loader.</summary>
    private static Type KindOf(Type type) => type.IsSubclassOf(typeof(DataAsset)) ? typeof(DataAsset) : type;
}
