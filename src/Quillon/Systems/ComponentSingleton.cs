using System.Collections;

namespace Quillon;

/// <summary>A component of which there is one: it registers itself as a system, and a second one is refused.</summary>
public abstract class ComponentSingleton<T> : Component, ISystem where T : ComponentSingleton<T>
{
    private static T? s_instance;

    /// <summary>The live instance, or null.</summary>
    [AliveOrNull]
    public static T? Instance => s_instance.OrNull();

    public static bool NotNull => Instance != null;

    public static bool IsNull => Instance == null;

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
        DestroyImmediate(Instance?.SceneObject);
        s_instance = null;
    }

    protected override void Awake()
    {
        if (ProcessManager.IsSystemNull<T>())
        {
            s_instance = (T)this;
            ProcessManager.RegisterSystem(this);
            return;
        }
        QXOutput.LogError($"Duplicate singletons found of type: {typeof(T).FullName},\nExisting object: {Describe(ProcessManager.GetSystem<T>()!, "existing")}\n New object : {Describe(this, "new")}");
        QXOutput.LogError($"Destroying New Object: {SceneObject.Name}");
        Destroy(SceneObject);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(s_instance, this))
        {
            ProcessManager.UnregisterSystem(this);
            s_instance = null;
        }
    }

    private static string Describe(Component component, string which) =>
        $"{component.SceneObject.Name}, {component.SceneObject}, {which} object parent: {component.Transform.Parent.OrNull()?.Name ?? "null"}, found in scene: {component.SceneObject.Scene.Name}";
}
