using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Finds assets by name. Each kind of asset has a loader of its own.</summary>
public static class Resources
{
    private static readonly Dictionary<Type, Func<string, object?>> s_loaders = [];

    /// <summary>Without a bundle an asset is what everybody finds by its name; a bundle has its own under their paths.</summary>
    private static readonly Dictionary<(Type Kind, string Name, Bundle? Bundle), object> s_loaded = [];
    private static readonly HashSet<Type> s_unloaded = [];

    /// <summary>Who is asked first for what the file names that is being read, or null.</summary>
    private static Func<Type, string, object?>? s_nearest;

    /// <summary>Tells how assets of a kind are loaded; the loader answers null for a name that it does not know.</summary>
    /// <param name="unload">Whether assets that nobody uses any more are to be forgotten: for large ones that hold nothing but memory.</param>
    public static void Register<T>(Func<string, T?> loader, bool unload = false) where T : class
    {
        s_loaders[typeof(T)] = loader;
        if (unload)
        {
            s_unloaded.Add(typeof(T));
        }
    }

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

    /// <summary>Forgets one asset, wherever it came from. Whoever still shows it keeps it; the next one who asks gets a new one.</summary>
    public static void Unload<T>(string name) where T : class
    {
        Type kind = KindOf(typeof(T));
        foreach ((Type, string, Bundle?) key in s_loaded.Keys.Where(key => key.Kind == kind && (key.Bundle is null ? key.Name : Bundle.NameOf(key.Name)) == name).ToArray())
        {
            s_loaded.Remove(key);
        }
    }

    /// <summary>Forgets what was loaded and can be loaded again.</summary>
    public static void Clear() => s_loaded.Clear();

    /// <summary>Frees what nobody uses any more. It takes a moment, so its place is behind a loading screen.</summary>
    public static void UnloadUnused()
    {
        foreach (AudioClip clip in Loaded<AudioClip>())
        {
            clip.Forget();
        }
        foreach (Model model in Loaded<Model>())
        {
            model.Forget();
        }
        ((Type, string, Bundle?) Key, WeakReference Asset)[] loosened = Loosen();
        SoundOutput.PlayThrough(static () => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true));
        foreach (((Type, string, Bundle?) key, WeakReference asset) in loosened)
        {
            if (asset.Target is { } used)
            {
                s_loaded[key] = used;
            }
        }
        NativeMemory.GiveBack();
    }

    /// <summary>Lets go of the assets that may be unloaded; apart, so that no local variable still holds one.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static ((Type, string, Bundle?) Key, WeakReference Asset)[] Loosen()
    {
        ((Type, string, Bundle?) Key, WeakReference Asset)[] loosened = [.. s_loaded.Where(entry => s_unloaded.Contains(entry.Key.Kind)).Select(entry => (entry.Key, new WeakReference(entry.Value)))];
        foreach (((Type, string, Bundle?) key, _) in loosened)
        {
            s_loaded.Remove(key);
        }
        return loosened;
    }

    internal static object? Find(Type type, string name)
    {
        if (s_nearest?.Invoke(type, name) is { } near)
        {
            return near;
        }
        Type kind = KindOf(type);
        object? found = FindLoaded(kind, name) ?? Keep(kind, name, LoadShared(kind, name));
        return type.IsInstanceOfType(found) ? found : null;
    }

    /// <summary>What is loaded under a name, or null.</summary>
    internal static object? FindLoaded(Type kind, string name, Bundle? bundle = null) =>
        s_loaded.TryGetValue((kind, name, bundle), out object? found) && EngineObject.IsAlive(found) ? found : null;

    /// <summary>Has the next one who asks get the same.</summary>
    internal static object? Keep(Type kind, string name, object? asset, Bundle? bundle = null)
    {
        if (asset is not null)
        {
            s_loaded[(kind, name, bundle)] = asset;
        }
        return asset;
    }

    /// <summary>Lets go of what a bundle has loaded, and hands it back.</summary>
    internal static object? Forget(Type kind, string path, Bundle bundle) => s_loaded.Remove((kind, path, bundle), out object? asset) ? asset : null;

    /// <summary>Reads a file in which names mean what somebody brings along, such as a bundle, or else what everybody shares.</summary>
    internal static object? ReadWith(Func<Type, string, object?>? nearest, Func<object?> read)
    {
        Func<Type, string, object?>? outer = s_nearest;
        s_nearest = nearest;
        try
        {
            return read();
        }
        finally
        {
            s_nearest = outer;
        }
    }

    /// <summary>What stays for everybody holds nothing of the bundle that happened to ask for it first.</summary>
    private static object? LoadShared(Type kind, string name) => s_loaders.TryGetValue(kind, out Func<string, object?>? loader) ? ReadWith(null, () => loader(name)) : null;

    /// <summary>Data assets of all classes share one loader.</summary>
    internal static Type KindOf(Type type) => type.IsSubclassOf(typeof(DataAsset)) ? typeof(DataAsset) : type;
}
