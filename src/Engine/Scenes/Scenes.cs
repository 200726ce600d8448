namespace Engine;

/// <summary>Loads, finds and unloads scenes.</summary>
public static class Scenes
{
    private static readonly List<Scene> s_loaded = [];
    private static readonly List<PendingLoad> s_loads = [];
    private static readonly List<(Scene Scene, AsyncOperation Operation)> s_unloads = [];
    private static Scene s_persistent = new("persistent", 0);
    private static Scene s_untitled = new("", 0);
    private static Scene? s_active;
    private static Scene? s_filling;

    /// <summary>Comes after a scene's objects were created and woke up.</summary>
    public static event Action<Scene>? Loaded;

    /// <summary>Comes after a scene's objects were destroyed.</summary>
    public static event Action<Scene>? Unloaded;

    /// <summary>Knows which scenes exist and fills them with objects.</summary>
    public static ISceneSource? Source { get; set; }

    /// <summary>The scene to which objects without a parent go, except while another one is being filled.</summary>
    public static Scene Active
    {
        get => s_active ?? s_untitled;
        set => s_active = value.IsLoaded ? value : throw new ArgumentException($"Scene '{value.Name}' is not loaded", nameof(value));
    }

    internal static Scene ForNewObjects => s_filling ?? Active;

    public static IReadOnlyList<Scene> All => s_loaded;

    public static Scene? Find(string name) => s_loaded.Find(scene => scene.Name == name && scene.IsLoaded);

    /// <summary>Loads a scene at once: its objects exist when this returns.</summary>
    public static Scene Load(string name, LoadMode mode = LoadMode.Single)
    {
        int index = IndexOf(name);
        if (mode == LoadMode.Single)
        {
            DestroyLoaded();
        }
        return Create(name, index, mode);
    }

    /// <summary>Loads a scene in a later frame; a higher priority goes first.</summary>
    public static AsyncOperation LoadAsync(string name, LoadMode mode = LoadMode.Additive, int priority = 0)
    {
        var load = new PendingLoad(name, IndexOf(name), mode, priority, Time.FrameNumber, new AsyncOperation());
        int place = s_loads.FindIndex(other => other.Priority < priority);
        s_loads.Insert(place < 0 ? s_loads.Count : place, load);
        return load.Operation;
    }

    /// <summary>
    /// Unloads the oldest loaded scene of this name at the end of the frame; one that is still loading is loaded first. When none is
    /// loaded there is nothing to do, and the operation has ended.
    /// </summary>
    public static AsyncOperation UnloadAsync(string name)
    {
        IndexOf(name);
        if (Find(name) is { } scene)
        {
            return UnloadAsync(scene);
        }
        if (s_loads.Find(load => load.Name == name && !load.Unload) is { } load)
        {
            load.Unload = true;
            return load.UnloadOperation;
        }
        var nothing = new AsyncOperation();
        nothing.Complete();
        return nothing;
    }

    /// <summary>Unloads a scene at the end of the frame. If it was the active one, another one is from now on.</summary>
    public static AsyncOperation UnloadAsync(Scene scene)
    {
        var operation = new AsyncOperation();
        SetUnloading(scene);
        s_unloads.Add((scene, operation));
        return operation;
    }

    /// <summary>Moves an object without a parent out of its scene, so that it outlives all scenes.</summary>
    public static void Keep(SceneObject root)
    {
        root.Transform.SetParent(null);
        root.Scene.RemoveRoot(root);
        s_persistent.AddRoot(root);
        List<Transform> all = Pool<Transform>.Take();
        root.GetComponentsInChildren(true, all);
        foreach (Transform transform in all)
        {
            transform.SceneObject.Scene = s_persistent;
        }
        Pool<Transform>.Return(all);
    }

    /// <summary>The first component of a kind in all scenes.</summary>
    public static T? FindComponent<T>(bool includeInactive = false) where T : class
    {
        foreach (Scene scene in WithPersistent())
        {
            foreach (SceneObject root in scene.Roots)
            {
                if (root.GetComponentInChildren<T>(includeInactive) is { } found)
                {
                    return found;
                }
            }
        }
        return null;
    }

    /// <summary>Fills the list with all components of a kind in all scenes.</summary>
    public static void FindComponents<T>(bool includeInactive, List<T> into) where T : class
    {
        into.Clear();
        List<T> found = Pool<T>.Take();
        foreach (Scene scene in WithPersistent())
        {
            foreach (SceneObject root in scene.Roots)
            {
                root.GetComponentsInChildren(includeInactive, found);
                into.AddRange(found);
            }
        }
        Pool<T>.Return(found);
    }

    internal static void RunDueLoads()
    {
        while (s_loads.Count > 0 && s_loads.Find(load => load.AskedAt < Time.FrameNumber) is { } load)
        {
            s_loads.Remove(load);
            if (load.Mode == LoadMode.Single)
            {
                DestroyLoaded();
            }
            try
            {
                Scene scene = Create(load.Name, load.Index, load.Mode);
                load.Operation.Complete();
                if (load.Unload)
                {
                    SetUnloading(scene);
                    s_unloads.Add((scene, load.UnloadOperation));
                }
            }
            catch (Exception failure)
            {
                Log.Exception(failure, null, $"loading of scene '{load.Name}'");
                load.Operation.Complete(failure);
                load.UnloadOperation.Complete();
            }
        }
    }

    internal static void RunDueUnloads()
    {
        while (s_unloads.Count > 0)
        {
            (Scene scene, AsyncOperation operation) = s_unloads[0];
            s_unloads.RemoveAt(0);
            Destroy(scene);
            operation.Complete();
        }
    }

    internal static void CollectComponents(List<Component> into) => FindComponents(true, into);

    internal static void DestroyAll()
    {
        DestroyLoaded();
        s_persistent.DestroyObjects();
    }

    internal static void Reset()
    {
        s_loaded.Clear();
        s_loads.Clear();
        s_unloads.Clear();
        (s_persistent, s_untitled, s_active, s_filling) = (new Scene("persistent", 0), new Scene("", 0), null, null);
        (Loaded, Unloaded, Source) = (null, null, null);
    }

    private static int IndexOf(string name)
    {
        int index = Source?.IndexOf(name) ?? -1;
        return index >= 0 ? index : throw new ArgumentException($"There is no scene '{name}'", nameof(name));
    }

    private static Scene Create(string name, int index, LoadMode mode)
    {
        var scene = new Scene(name, index);
        s_loaded.Add(scene);
        if (mode == LoadMode.Single || s_active is null)
        {
            s_active = scene;
        }
        Scene? outer = s_filling;
        s_filling = scene;
        try
        {
            Source!.Fill(scene);
        }
        catch
        {
            Destroy(scene);
            throw;
        }
        finally
        {
            s_filling = outer;
        }
        Listeners.Call(Loaded, scene);
        return scene;
    }

    private static void DestroyLoaded()
    {
        while (s_loaded.Count > 0)
        {
            Destroy(s_loaded[^1]);
        }
        s_untitled.DestroyObjects();
    }

    private static void Destroy(Scene scene)
    {
        SetUnloading(scene);
        scene.DestroyObjects();
        if (s_loaded.Remove(scene))
        {
            Listeners.Call(Unloaded, scene);
        }
    }

    /// <summary>New objects are not to go down with a scene that ends.</summary>
    private static void SetUnloading(Scene scene)
    {
        scene.IsLoaded = false;
        if (ReferenceEquals(s_active, scene))
        {
            s_active = s_loaded.Find(other => other.IsLoaded);
        }
    }

    private static IEnumerable<Scene> WithPersistent() => [s_persistent, s_untitled, .. s_loaded];

    private sealed record PendingLoad(string Name, int Index, LoadMode Mode, int Priority, long AskedAt, AsyncOperation Operation)
    {
        public bool Unload { get; set; }

        public AsyncOperation UnloadOperation { get; } = new();
    }
}
