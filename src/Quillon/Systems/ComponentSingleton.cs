using System.Collections;

namespace Quillon;

/// <summary>A component of which there is one: it registers itself as a system, and a second one is refused.</summary>
public abstract class ComponentSingleton<T> : Component, ISystem where T : ComponentSingleton<T>
{
    private static T? s_instance;

    /// <summary>The live instance, or null.</summary>
    public static T? Instance => s_instance.OrNull();

    public static bool NotNull => Instance is not null;

    public static bool IsNull => Instance is null;

    /// <summary>Steps that end in the first frame in which there is an instance.</summary>
    public static IEnumerator WaitOnInstance()
    {
        while (IsNull)
        {
            yield return null;
        }
    }

    /// <summary>Destroys the instance with its scene object, at once.</summary>
    public void DestroyInstance()
    {
        ProcessManager.UnregisterSystem(this);
        DestroyImmediate(SceneObject);
        s_instance = null;
    }

    protected override void Awake()
    {
        if (Instance is { } other && !ReferenceEquals(other, this))
        {
            QXOutput.LogError($"There is already a {typeof(T).Name}: the one on '{Name}' is destroyed", this);
            Destroy(this);
            return;
        }
        s_instance = (T)this;
        ProcessManager.RegisterSystem(this, canReplace: true);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(s_instance, this))
        {
            ProcessManager.UnregisterSystem(this);
            s_instance = null;
        }
    }
}

/// <summary>A singleton component that takes part in the game's start and end and says when it is ready.</summary>
public abstract class ComponentSingletonManager<T> : ComponentSingleton<T>, IZKSystem where T : ComponentSingletonManager<T>
{
    public virtual bool IsReady { get; private set; }

    public void Initialise(object? context = null)
    {
        OnInitialise();
        IsReady = true;
    }

    public void Shutdown(object? context = null)
    {
        OnShutdown();
        IsReady = false;
    }

    protected override void Awake()
    {
        base.Awake();
        if (ReferenceEquals(Instance, this))
        {
            ProcessManager.SubscribeToAction(this, SystemAction.Initialise, Initialise);
            ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, Shutdown);
        }
    }

    protected virtual void OnInitialise() { }

    protected virtual void OnShutdown() { }
}

/// <summary>A plain object of which the last one made counts.</summary>
public abstract class Singleton<T> where T : Singleton<T>
{
    protected Singleton() => Instance = (T)this;

    public static T? Instance { get; protected set; }
}
