using System.Collections;

namespace Quillon;

/// <summary>The host of routines for code that has no component of its own, with ready-made waits.</summary>
public sealed class RoutineUtils : Component, ISystem
{
    private static readonly WaitForFixedUpdate s_waitForFixedUpdate = new();
    private static RoutineUtils? s_instance;

    /// <summary>The host, or null.</summary>
    [AliveOrNull]
    public static RoutineUtils? Instance => s_instance.OrNull();

    public static bool NotNull => Instance != null;

    public static bool IsNull => Instance == null;

    /// <summary>Starts a sequence on the host. Without one the sequence never runs; that is reported, and the answer is null.</summary>
    public static Routine? RunRoutine(IEnumerator sequence)
    {
        if (Instance is { } host)
        {
            return host.StartRoutine(sequence);
        }
        QXOutput.LogError("There is no host for routines: what should have run is lost");
        return null;
    }

    /// <summary>Stops a routine and clears the caller's handle; without a host, both are left alone.</summary>
    public static void StopUtilRoutine(ref Routine? routine)
    {
        if (Instance is { } host)
        {
            host.StopRoutine(routine);
            routine = null;
        }
    }

    public static void OnFrameEnd(Action action) => RunRoutine(After(action, new WaitForEndOfFrame()));

    public static void OnNextFrame(Action action) => RunRoutine(After(action, null));

    /// <summary>Acts once the interface has been laid out: two frames on.</summary>
    public static Routine? WaitForUI(Action action) => RunRoutine(After(action, null, 2));

    public static void WaitNumberOfFrames(Action action, int frames) => RunRoutine(After(action, null, frames));

    /// <summary>Acts after scaled seconds.</summary>
    public static Routine? Delay(Action action, float seconds) => RunRoutine(After(action, new WaitForSeconds(seconds)));

    public static Routine? Delay(Action action, WaitForSeconds wait) => RunRoutine(After(action, wait));

    public static void OnFixedUpdate(Action action) => WaitNumberOfFixedFrames(action, 1);

    /// <summary>Acts after a fixed step that has not begun yet.</summary>
    public static void OnNextFixedUpdate(Action action) => WaitNumberOfFixedFrames(action, Engine.Time.InFixedStep ? 2 : 1);

    public static void WaitNumberOfFixedFrames(Action action, int count) => RunRoutine(After(action, s_waitForFixedUpdate, count));

    /// <summary>Acts once, in the first frame in which the condition holds.</summary>
    public static Routine? OnPredicateActive(Action action, Func<bool> predicate) => RunRoutine(WhenTrue(action, predicate));

    /// <summary>Acts in every frame as long as the condition holds.</summary>
    public static Routine? Predicate(Action action, Func<bool> predicate) => RunRoutine(While(predicate, action, null));

    /// <summary>Acts in every frame, this one included, until it is stopped.</summary>
    public static Routine? Update(Action action) => RunRoutine(While(null, action, null));

    /// <summary>Acts now and then every so many seconds until it is stopped.</summary>
    public static Routine? Interval(Action action, float interval) => RunRoutine(While(null, action, new WaitForSeconds(interval)));

    /// <summary>Acts every so many seconds as long as the condition holds.</summary>
    public static Routine? PredicateInterval(Action action, Func<bool> predicate, float interval) => RunRoutine(While(predicate, action, new WaitForSeconds(interval)));

    /// <summary>The same, but the first time a whole interval after another condition has ended.</summary>
    public static Routine? PredicateActiveInterval(Func<bool> predicateToStart, Action action, Func<bool> predicate, float interval) =>
        RunRoutine(WhileLater(predicateToStart, predicate, action, new WaitForSeconds(interval)));

    /// <summary>A wait for the caller's own routine, until there is a host.</summary>
    public static IEnumerator WaitOnInstance()
    {
        while (IsNull)
        {
            yield return null;
        }
    }

    /// <summary>A wait for the caller's own routine, in scaled seconds; the frame in which it begins counts too.</summary>
    public static IEnumerator WaitForSeconds(float seconds)
    {
        while (seconds > 0)
        {
            seconds -= Engine.Time.Delta;
            yield return null;
        }
    }

    /// <summary>The same in unscaled seconds.</summary>
    public static IEnumerator WaitForSecondsUnscaled(float seconds)
    {
        while (seconds > 0)
        {
            seconds -= Engine.Time.UnscaledDelta;
            yield return null;
        }
    }

    /// <summary>A wait for the caller's own routine, in seconds that pauses do not stop.</summary>
    public static IEnumerator WaitForRealSeconds(float seconds)
    {
        if (seconds > 0)
        {
            yield return new WaitForRealSeconds(seconds);
        }
    }

    protected override void Awake()
    {
        if (NotNull)
        {
            Destroy(this);
            return;
        }
        s_instance = this;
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

    private static IEnumerator After(Action action, object? wait, int times = 1)
    {
        for (; times > 0; times--)
        {
            yield return wait;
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

    private static IEnumerator While(Func<bool>? predicate, Action action, object? wait)
    {
        while (predicate?.Invoke() != false)
        {
            action();
            yield return wait;
        }
    }

    private static IEnumerator WhileLater(Func<bool> predicateToStart, Func<bool> predicate, Action action, WaitForSeconds wait)
    {
        while (predicateToStart())
        {
            yield return null;
        }
        yield return wait;
        yield return While(predicate, action, wait);
    }
}
