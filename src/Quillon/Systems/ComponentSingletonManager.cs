using System.Collections;

namespace Quillon;

/// <summary>A singleton component that takes part in the game's start and end and says when it is ready.</summary>
public abstract class ComponentSingletonManager<T> : ComponentSingleton<T>, IZKSystem where T : ComponentSingletonManager<T>
{
    private readonly Dictionary<Action, Routine> m_routines = [];

    public virtual bool IsReady { get; private set; }

    public void Initialise(object? context = null)
    {
        if (!IsReady)
        {
            OnInitialise();
            IsReady = true;
        }
    }

    public void Shutdown(object? context = null)
    {
        if (IsReady)
        {
            OnShutdown();
            IsReady = false;
            m_routines.Clear();
            StopAllRoutines();
        }
    }

    /// <summary>Calls back once all these systems are ready, which may be now. Asking again with the same callback replaces the first wait.</summary>
    public void InvokeAfterDependenciesReady(Action? callback, params string[] dependencies)
    {
        if (callback is not null)
        {
            StopRoutine(m_routines.GetValueOrDefault(callback));
            m_routines[callback] = StartRoutine(WaitForDependencies(callback, dependencies));
        }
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

    private static IEnumerator WaitForDependencies(Action callback, string[] dependencies)
    {
        foreach (string dependency in dependencies)
        {
            yield return ProcessManager.GetSystemRef(dependency).WaitForReady();
        }
        callback();
    }
}
