namespace Corvane.Platform;

/// <summary>Makes pools of templates without the parts that are not shown here, so that not every copy has to get rid of them.</summary>
public sealed class RuntimePoolManager : ComponentSingleton<RuntimePoolManager>
{
    /// <summary>An object that is switched off: what lies below it is not woken.</summary>
    private readonly Transform m_inactivePoolHost = null!;

    /// <summary>A pool of a template, which itself stays as it is.</summary>
    public SceneObjectPool<T> CleanAndPool<T>(T template, Transform parent, int prewarmSize, SceneObjectPool<T>.Behaviour behaviour) where T : Component, IPoolable<T>
    {
        T clean = Instantiate(template, m_inactivePoolHost);
        List<SceneObjectDestroyer> parts = [];
        clean.SceneObject.GetComponentsInChildren(includeInactive: true, parts);
        parts.ForEach(part => part.Evaluate());
        return SceneObjectPool<T>.CreatePool(clean, parent, prewarmSize, behaviour);
    }
}
