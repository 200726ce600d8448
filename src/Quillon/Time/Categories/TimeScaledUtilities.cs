using System.Collections;

namespace Quillon;

/// <summary>Waits in the time of a category. Without a time manager nobody waits.</summary>
public static class TimeScaledUtilities
{
    private static readonly WaitForFixedUpdate s_waitForFixedStep = new();

    public static Routine? DelayFixedSeconds(float waitSeconds, TimeCategoryObject timeCategory, Action action) => RoutineUtils.RunRoutine(DelayFixedSecondsRoutine(waitSeconds, timeCategory, action));

    public static IEnumerator DelayFixedSecondsRoutine(float waitSeconds, TimeCategoryObject timeCategory, Action action)
    {
        yield return WaitForFixedSeconds(waitSeconds, timeCategory);
        action();
    }

    /// <summary>Steps that end after so many seconds of a category, measured in fixed steps, or as soon as a condition holds.</summary>
    public static IEnumerator WaitForFixedSeconds(float waitSeconds, TimeCategoryObject timeCategory, Func<bool>? earlyOut = null) =>
        Wait(waitSeconds, timeCategory, earlyOut, s_waitForFixedStep, static () => Engine.Time.FixedStep);

    /// <summary>The same, measured in frames.</summary>
    public static IEnumerator WaitForSeconds(float waitSeconds, TimeCategoryObject timeCategory, Func<bool>? earlyOut = null) =>
        Wait(waitSeconds, timeCategory, earlyOut, null, static () => Engine.Time.Delta);

    private static IEnumerator Wait(float seconds, TimeCategoryObject category, Func<bool>? earlyOut, object? step, Func<float> delta)
    {
        if (ProcessManager.GetSystemSafe<TimeManager>() is not { } manager)
        {
            yield break;
        }
        for (float passed = 0; earlyOut?.Invoke() != true && passed < seconds; passed += delta() * manager.GetTimescale(category))
        {
            yield return step;
        }
    }
}
