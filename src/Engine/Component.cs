using System.Collections;

namespace Engine;

/// <summary>A piece of behaviour on a scene object; the engine calls its protected methods.</summary>
public abstract class Component : EngineObject
{
    private SceneObject m_sceneObject = null!;
    private bool m_enabled = true;

    public SceneObject SceneObject => m_sceneObject;

    public Transform Transform => m_sceneObject.Transform;

    public override string Name
    {
        get => m_sceneObject is null ? base.Name : m_sceneObject.Name;
        set => m_sceneObject.Name = value;
    }

    /// <summary>Switches the engine's calls on and off; routines go on.</summary>
    public bool Enabled
    {
        get => m_enabled;
        set
        {
            m_enabled = value;
            if (Life.Awake && !Life.Destroying)
            {
                RefreshActive();
            }
        }
    }

    public bool IsActiveAndEnabled => m_enabled && !IsDestroyed && m_sceneObject.ActiveInHierarchy;

    /// <summary>Starts a sequence and runs its first step at once. On an inactive object it logs and returns an ended handle.</summary>
    public Routine StartRoutine(IEnumerator steps) => World.Routines.Start(this, steps);

    /// <summary>
    /// Calls once, so many seconds on, unless the object is switched off before. A static function that is handed all it needs takes no new memory:
    /// <c>After(2, this, static me => me.Vanish())</c>.
    /// </summary>
    public void After<T>(float seconds, T state, Action<T> call) => World.Routines.Delay(this, seconds, state, call);

    public void StopRoutine(Routine? routine) => World.Routines.Stop(routine);

    /// <summary>Stops the routine that was started with these steps.</summary>
    public void StopRoutine(IEnumerator steps) => World.Routines.StopAll(this, steps);

    public void StopAllRoutines() => World.Routines.StopAll(this);

    public T? GetComponent<T>() where T : class => m_sceneObject.GetComponent<T>();

    public T? GetComponentInParent<T>(bool includeInactive = false) where T : class => m_sceneObject.GetComponentInParent<T>(includeInactive);

    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class => m_sceneObject.GetComponentInChildren<T>(includeInactive);

    public void GetComponentsInChildren<T>(bool includeInactive, List<T> into) where T : class =>
        m_sceneObject.GetComponentsInChildren(includeInactive, into);

    /// <summary>Comes once, at the first activation of the object.</summary>
    protected internal virtual void Awake() { }

    protected internal virtual void OnEnable() { }

    /// <summary>Comes once, before the first <see cref="Update"/>.</summary>
    protected internal virtual void Start() { }

    protected internal virtual void FixedUpdate() { }

    protected internal virtual void Update() { }

    protected internal virtual void LateUpdate() { }

    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>Comes once when a collider of this object and another one begin to overlap, and one of them is a trigger.</summary>
    protected internal virtual void OnTriggerEnter(Collider other) { }

    /// <summary>Comes when the object's rectangle has another size, or was turned round.</summary>
    protected internal virtual void OnResized() { }

    protected internal virtual void OnApplicationPause(bool paused) { }

    protected internal virtual void OnApplicationFocus(bool focused) { }

    protected internal virtual void OnApplicationQuit() { }

    /// <summary>What the engine keeps of this component's way through life.</summary>
    internal ComponentLife Life;

    internal void Attach(SceneObject sceneObject) => m_sceneObject = sceneObject;

    internal void WakeUp()
    {
        if (!Life.Awake && !IsDestroyed)
        {
            Life.Awake = true;
            World.Call(this, ComponentCall.Awake);
        }
    }

    /// <summary>Brings the engine's calls in line with the state of object and component.</summary>
    internal void RefreshActive()
    {
        bool active = IsActiveAndEnabled && !Life.Destroying;
        if (active == Life.Active || !Life.Awake)
        {
            return;
        }
        Life.Active = active;
        if (active)
        {
            World.Steps.Add(this);
            World.Call(this, ComponentCall.OnEnable);
        }
        else
        {
            World.Steps.Remove(this);
            World.Call(this, ComponentCall.OnDisable);
        }
    }

    internal override void DestroyNow()
    {
        if (Life.Destroying)
        {
            return;
        }
        BeginDestruction();
        EndDestruction();
        m_sceneObject.Remove(this);
    }

    internal void BeginDestruction()
    {
        Life.Destroying = true;
        RefreshActive();
    }

    internal void EndDestruction()
    {
        if (IsDestroyed)
        {
            return;
        }
        if (Life.HasRoutines)
        {
            World.Routines.StopAll(this);
        }
        if (Life.Awake)
        {
            World.Call(this, ComponentCall.OnDestroy);
        }
        MarkDestroyed();
    }
}
