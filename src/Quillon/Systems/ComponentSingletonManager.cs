using System.Collections;

namespace Quillon;

/// <summary>A singleton component that takes part in the game's start and end and says when it is ready.</summary>
public abstract class ComponentSingletonManager<T> : ComponentSingleton<T>, IZKSystem where T : ComponentSingletonManager<T>
{
    private readonly Dictionary<Action, Routine> m_routines = [];

    /// <summary>After so many milliseconds a wait for other systems is reported; it goes on all the same. 0 never reports.</summary>
    private readonly long m_maxDependencyWaitTimeMs = 0;

    private bool m_isInitialised;

    public virtual bool IsReady => m_isInitialised;

    public void Initialise(object? context = null)
    {
        if (!m_isInitialised)
        {
            OnInitialise();
        }
    }

    public void Shutdown(object? context = null)
    {
        if (m_isInitialised)
        {
            OnShutdown();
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
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, Initialise);
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, Shutdown);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ProcessManager.UnsubscribeFromAllActions(this);
    }

    /// <summary>The manager's own start; the base version makes it ready.</summary>
    protected virtual void OnInitialise() => m_isInitialised = true;

    /// <summary>The manager's own end; the base version ends its waits and routines.</summary>
    protected virtual void OnShutdown()
    {
        m_isInitialised = false;
        m_routines.Clear();
        StopAllRoutines();
    }

    private IEnumerator WaitForDependencies(Action callback, string[] dependencies)
    {
        double start = Engine.Time.RealSinceStart;
        bool isReported = m_maxDependencyWaitTimeMs <= 0;
        foreach (string dependency in dependencies)
        {
            SystemRef system = ProcessManager.GetSystemRef(dependency);
            while (!system.IsReady())
            {
                if (!isReported && (Engine.Time.RealSinceStart - start) * 1000 > m_maxDependencyWaitTimeMs)
                {
                    isReported = true;
                    QXOutput.LogWarning($"{Name} still waits for '{dependency}'", this);
                }
                yield return null;
            }
        }
        callback();
    }
}
