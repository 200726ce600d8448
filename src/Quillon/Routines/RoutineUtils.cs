using System.Collections;

namespace Quillon;

/// <summary>The host of routines for code that has no component of its own, with ready-made waits.</summary>
public sealed class RoutineUtils : Component, ISystem
{
    private static RoutineUtils? s_instance;

    /// <summary>The host, or null.</summary>
    public static RoutineUtils? Instance => s_instance.OrNull();

    public static bool NotNull => Instance is not null;

    public static bool IsNull => Instance is null;

    /// <summary>Starts a sequence on the host; null when there is none.</summary>
    public static Routine? RunRoutine(IEnumerator sequence) => Instance?.StartRoutine(sequence);

    /// <summary>Stops a routine and clears the caller's handle.</summary>
    public static void StopUtilRoutine(ref Routine? routine)
    {
        Instance?.StopRoutine(routine);
        routine = null;
    }

    public static void OnFrameEnd(Action action) => RunRoutine(After(action, new WaitForEndOfFrame()));

    public static void OnNextFrame(Action action) => RunRoutine(After(action, null));

    /// <summary>Acts once the interface has been laid out: two frames on.</summary>
    public static Routine? WaitForUI(Action action) => RunRoutine(AfterFrames(action, 2));

    public static void WaitNumberOfFrames(Action action, int frames) => RunRoutine(AfterFrames(action, frames));

    /// <summary>Acts after scaled seconds.</summary>
    public static Routine? Delay(Action action, float seconds) => RunRoutine(After(action, new WaitForSeconds(seconds)));

    public static Routine? Delay(Action action, WaitForSeconds wait) => RunRoutine(After(action, wait));

    /// <summary>Acts in the first frame in which the condition holds.</summary>
    public static Routine? Predicate(Action action, Func<bool> predicate) => RunRoutine(WhenTrue(action, predicate));

    /// <summary>Acts in every frame as long as the condition holds.</summary>
    public static Routine? OnPredicateActive(Action action, Func<bool> predicate) => RunRoutine(WhileTrue(action, predicate));

    protected override void Awake()
    {
        s_instance = this;
        ProcessManager.RegisterSystem(this, canReplace: true);
    }

    protected override void OnDestroy()
    {
        ProcessManager.UnregisterSystem(this);
        s_instance = null;
    }

    private static IEnumerator After(Action action, object? wait)
    {
        yield return wait;
        action();
    }

    private static IEnumerator AfterFrames(Action action, int frames)
    {
        for (; frames > 0; frames--)
        {
            yield return null;
        }
        action();
    }

    private static IEnumerator WhenTrue(Action action, Func<bool> predicate)
    {
        while (!predicate())
        {
            yield return null;
        }
        action();
    }

    private static IEnumerator WhileTrue(Action action, Func<bool> predicate)
    {
        while (predicate())
        {
            action();
            yield return null;
        }
    }
}
