using System.Collections;

namespace Corvane.Input.Sources;

/// <summary>Knows which controllers are connected and says when their number changes, also while the game is paused.</summary>
public abstract class BaseControllerProvider(float pollingPeriod)
{
    private readonly WaitForRealSeconds m_controllerConnectionPollingWait = new(pollingPeriod);
    private Routine? m_controllerConnectionPollingRoutine;
    private int m_numConnectedControllers;

    /// <summary>Comes when a controller was connected or is gone.</summary>
    public FastAction? OnControllerConnectionUpdate { get; set; }

    /// <summary>The last one of the list at the last change, or null when none is left.</summary>
    public string? LastAddedControllerName { get; private set; }

    /// <summary>The names of the connected controllers; the place in the list is the controller's number.</summary>
    public abstract IReadOnlyList<string> GetControllerNames();

    public void Initialise() => m_controllerConnectionPollingRoutine = RoutineUtils.RunRoutine(ControllerConnectionPolling());

    public void Shutdown() => RoutineUtils.StopUtilRoutine(ref m_controllerConnectionPollingRoutine);

    private IEnumerator ControllerConnectionPolling()
    {
        while (true)
        {
            IReadOnlyList<string> names = GetControllerNames();
            if (names.Count != m_numConnectedControllers)
            {
                m_numConnectedControllers = names.Count;
                LastAddedControllerName = names.Count > 0 ? names[^1] : null;
                OnControllerConnectionUpdate.Invoke();
            }
            yield return m_controllerConnectionPollingWait;
        }
    }
}
