namespace Engine;

/// <summary>Finds assets by name. Each kind of asset has a loader of its own.</summary>
public static class Resources
{
    private static readonly Dictionary<Type, Func<string, object?>> s_loaders = [];
    private static readonly Dictionary<(Type, string), object> s_loaded = [];

    /// <summary>Tells how assets of a kind are loaded; the loader answers null for a name that it does not know.</summary>
    public static void Register<T>(Func<string, T?> loader) where T : class => s_loaders[typeof(T)] = loader;

    public static bool IsAsset(Type type) => s_loaders.ContainsKey(type);

    /// <summary>The asset, or null and an error in the log when it is missing.</summary>
    public static T? Load<T>(string name) where T : class => (T?)Load(typeof(T), name);

    public static object? Load(Type type, string name)
    {
        if (s_loaded.TryGetValue((type, name), out object? known) && EngineObject.IsAlive(known))
        {
            return known;
        }
        object? loaded = s_loaders.TryGetValue(type, out Func<string, object?>? loader) ? loader(name) : null;
        if (loaded is null)
        {
            Log.Error($"There is no {type.Name} '{name}'");
            return null;
        }
        return s_loaded[(type, name)] = loaded;
    }

    /// <summary>Forgets what was loaded and can be loaded again.</summary>
    public static void Clear() => s_loaded.Clear();
}
