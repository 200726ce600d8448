namespace Engine;

/// <summary>A thing in a scene: a name, a place, and the components that make it what it is.</summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<Component> m_components = [];
    private bool m_activeSelf = true;
    private bool m_destroying;

    /// <summary>Makes an object without a parent in the active scene, or under a parent.</summary>
    public SceneObject(string name = "", Transform? parent = null)
        : this(name, parent, new Transform())
    {
    }

    internal SceneObject(string name, Transform? parent, Transform transform, bool held = false)
    {
        Name = name;
        Held = held;
        Transform = transform;
        Transform.Attach(this);
        m_components.Add(Transform);
        Scene = parent is null ? Scenes.ForNewObjects : parent.SceneObject.Scene;
        if (parent is null)
        {
            Scene.AddRoot(this);
        }
        else
        {
            Transform.SetParent(parent, keepWorld: false);
        }
        if (ActiveInHierarchy)
        {
            Transform.WakeUp();
            Transform.RefreshActive();
        }
    }

    public Transform Transform { get; private set; }

    public Scene Scene { get; internal set; }

    /// <summary>The number of the layer: which cameras see it and what its colliders meet.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                m_components.ForEach(static component => (component as Collider)?.SetLayerChanged());
            }
        }
    }

    public string Tag { get; set; } = "";

    public bool ActiveSelf => m_activeSelf;

    public bool ActiveInHierarchy
    {
        get
        {
            for (SceneObject? o = this; o is not null; o = o.Transform.ParentObject)
            {
                if (!o.m_activeSelf || o.Held || o.IsDestroyed)
                {
                    return false;
                }
            }
            return true;
        }
    }

    /// <summary>All components in the order in which they were added.</summary>
    public ListView<Component> Components => new(m_components);

    /// <summary>True while the object is still being put together: nothing in it wakes up before that ends.</summary>
    internal bool Held { get; private set; }

    /// <summary>Switches the object and all below it on or off; the life-cycle calls that follow have run when this returns.</summary>
    public void SetActive(bool active)
    {
        if (m_activeSelf == active)
        {
            return;
        }
        m_activeSelf = active;
        RefreshActive();
    }

    /// <summary>Wakes all that lies below the object and was never on, so that showing it for the first time costs no more than later on.</summary>
    public void WakeUp()
    {
        List<Component> all = Pool<Component>.Take();
        Collect(includeInactive: true, all);
        foreach (Component component in all)
        {
            component.WakeUp();
        }
        Pool<Component>.Return(all);
    }

    public T AddComponent<T>() where T : Component, new() => (T)AddComponent(typeof(T));

    /// <summary>Adds a component; on an active object its <c>Awake</c> and <c>OnEnable</c> have run when this returns.</summary>
    public Component AddComponent(Type type)
    {
        Component component = AddHeld(type);
        if (ActiveInHierarchy)
        {
            component.WakeUp();
            component.RefreshActive();
        }
        return component;
    }

    /// <summary>The first component that is a <typeparamref name="T"/>: a class, a base class or an interface.</summary>
    public T? GetComponent<T>() where T : class
    {
        foreach (Component component in m_components)
        {
            if (component is T found)
            {
                return found;
            }
        }
        return null;
    }

    public Component? GetComponent(Type type) => m_components.Find(type.IsInstanceOfType);

    public void GetComponents<T>(List<T> into) where T : class
    {
        into.Clear();
        AddComponentsTo(into);
    }

    /// <summary>The object's own component first, then those below it, depth first.</summary>
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
        {
            return null;
        }
        if (GetComponent<T>() is { } own)
        {
            return own;
        }
        foreach (Transform child in Transform.Children)
        {
            if ((includeInactive || child.SceneObject.m_activeSelf) && child.SceneObject.GetComponentInChildren<T>(includeInactive) is { } found)
            {
                return found;
            }
        }
        return null;
    }

    /// <summary>Fills the list with the object's own components first, then those below it, depth first.</summary>
    public void GetComponentsInChildren<T>(bool includeInactive, List<T> into) where T : class
    {
        into.Clear();
        if (includeInactive || ActiveInHierarchy)
        {
            Collect(includeInactive, into);
        }
    }

    /// <summary>The object's own component first, then the nearest above it.</summary>
    public T? GetComponentInParent<T>(bool includeInactive = false) where T : class
    {
        for (SceneObject? o = this; o is not null; o = o.Transform.ParentObject)
        {
            if ((includeInactive || o.ActiveInHierarchy) && o.GetComponent<T>() is { } found)
            {
                return found;
            }
        }
        return null;
    }

    /// <summary>Adds a component that wakes up later, once its fields are set.</summary>
    internal Component AddHeld(Type type)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        component.Attach(this);
        if (component is Transform transform)
        {
            Transform.MoveTo(transform);
            m_components[0].MarkDestroyed();
            m_components[0] = transform;
            Transform = transform;
        }
        else
        {
            m_components.Add(component);
        }
        return component;
    }

    /// <summary>Ends the putting together: what is active now wakes up. Several objects see each other as active from the first call on.</summary>
    internal static void Release(params ReadOnlySpan<SceneObject> objects)
    {
        List<Component> all = Pool<Component>.Take();
        foreach (SceneObject released in objects)
        {
            released.Held = false;
            released.Collect(includeInactive: true, all);
        }
        RefreshActive(all);
        Pool<Component>.Return(all);
    }

    internal void Remove(Component component) => m_components.Remove(component);

    /// <summary>Runs the life-cycle calls that a change of state above or at this object asks for.</summary>
    internal void RefreshActive()
    {
        List<Component> all = Pool<Component>.Take();
        Collect(includeInactive: true, all);
        RefreshActive(all);
        Pool<Component>.Return(all);
    }

    internal override void DestroyNow()
    {
        if (m_destroying)
        {
            return;
        }
        m_destroying = true;
        List<Component> all = Pool<Component>.Take();
        int known;
        do
        {
            // Once more if these calls have put further objects under this one.
            known = all.Count;
            all.Clear();
            Collect(includeInactive: true, all);
            foreach (Component component in all)
            {
                component.BeginDestruction();
            }
            foreach (Component component in all)
            {
                component.EndDestruction();
            }
        }
        while (all.Count > known);
        foreach (Component component in all)
        {
            component.SceneObject.MarkDestroyed();
        }
        Pool<Component>.Return(all);
        Transform.Leave();
    }

    private static void RefreshActive(List<Component> all)
    {
        foreach (Component component in all)
        {
            if (!component.Life.Awake && component.SceneObject.ActiveInHierarchy)
            {
                component.WakeUp();
            }
        }
        foreach (Component component in all)
        {
            component.RefreshActive();
            if (component.Life.HasRoutines && !component.SceneObject.ActiveInHierarchy)
            {
                World.Routines.StopAll(component);
            }
        }
    }

    private void Collect<T>(bool includeInactive, List<T> into) where T : class
    {
        AddComponentsTo(into);
        foreach (Transform child in Transform.Children)
        {
            if (includeInactive || child.SceneObject.m_activeSelf)
            {
                child.SceneObject.Collect(includeInactive, into);
            }
        }
    }

    private void AddComponentsTo<T>(List<T> into) where T : class
    {
        foreach (Component component in m_components)
        {
            if (component is T found)
            {
                into.Add(found);
            }
        }
    }
}
