/*
 * Drives iterators over several frames from three lists, one for each point at which a wait can
 * end. Start runs a routine at once up to its first wait; Wait files it in a list, and that list's
 * Run call advances it again when it is due. While its code runs, a routine is also in m_running,
 * so that StopAll finds it even before its first wait. A stopped routine is only marked done and
 * closed; its entry drops out at the list's next turn.
 */
using System.Collections;

namespace Engine;

/// <summary>Moves all routines on, each when what it waits for has come.</summary>
internal sealed class RoutineScheduler
{
    private readonly List<Routine> m_frame = [];
    private readonly List<Routine> m_fixedStep = [];
    private readonly List<Routine> m_endOfFrame = [];

    /// <summary>Routines whose code runs at this moment.</summary>
    private readonly List<Routine> m_running = [];

    private readonly Delays m_delays = new();

    public Routine Start(Component owner, IEnumerator steps)
    {
        ArgumentNullException.ThrowIfNull(steps);
        var routine = new Routine(owner);
        if (!EngineObject.IsAlive(owner) || !owner.SceneObject.ActiveInHierarchy)
        {
            Log.Error($"A routine cannot start on the inactive object '{owner.Name}'", owner);
            routine.IsDone = true;
            return routine;
        }
        // Set before the first step: if that step switches the object off, SceneObject reads this
        // flag to decide whether to call StopAll.
        owner.Life.HasRoutines = true;
        routine.Sequences.Push(steps);
        Advance(routine);
        return routine;
    }

    /// <summary>Calls once, after so many seconds; it is stopped with the owner's routines.</summary>
    public void Delay<T>(Component owner, float seconds, T state, Action<T> call)
    {
        owner.Life.HasRoutines = true;
        m_delays.Add(owner, seconds, state, call);
    }

    public void Stop(Routine? routine)
    {
        if (routine is null || routine.IsDone)
        {
            return;
        }
        routine.IsDone = true;
        // A sequence cannot be closed inside its own MoveNext; for a running routine, Advance sees
        // IsDone after the step and closes it.
        if (!routine.IsRunning)
        {
            CloseSequences(routine);
        }
    }

    /// <summary>Stops a component's routines, or only the one that was started with certain steps.</summary>
    public void StopAll(Component owner, IEnumerator? steps = null)
    {
        StopIn(m_frame, owner, steps);
        StopIn(m_fixedStep, owner, steps);
        StopIn(m_endOfFrame, owner, steps);
        StopIn(m_running, owner, steps);
        if (steps is null)
        {
            m_delays.Stop(owner);
        }
    }

    public void RunFrame()
    {
        Run(m_frame);
        // Comes after the routines, so a delay of 0 seconds that one of them adds is due in this
        // same frame.
        m_delays.Run();
    }

    public void RunFixedStep() => Run(m_fixedStep);

    public void RunEndOfFrame() => Run(m_endOfFrame);

    /// <summary>What a stopped sequence does last may start another one: that one lives, if its object does.</summary>
    private void StopIn(List<Routine> routines, Component owner, IEnumerator? steps)
    {
        for (int i = 0, count = routines.Count; i < count; i++)
        {
            // The last item of the stack is its bottom, the steps given to Start; a nested
            // sequence does not match.
            if (ReferenceEquals(routines[i].Owner, owner) && (steps is null || ReferenceEquals(routines[i].Sequences.LastOrDefault(), steps)))
            {
                Stop(routines[i]);
            }
        }
    }

    /// <summary>Runs those of a list that are due. What is added meanwhile waits for the list's next turn.</summary>
    private void Run(List<Routine> routines)
    {
        // Waiting entries move to the front in order. If the second and fourth of 4 stay, they
        // land at 0 and 1, and RemoveRange(2, 2) leaves whatever was added behind them.
        int count = routines.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            Routine routine = routines[i];
            if (routine.IsDone)
            {
                continue;
            }
            if (IsDue(routine))
            {
                Advance(routine);
            }
            else
            {
                routines[kept++] = routine;
            }
        }
        routines.RemoveRange(kept, count - kept);
    }

    /// <summary>
    /// A timed wait of 0 seconds begun in frame 10 ends in frame 11 at the earliest. Operations and
    /// other routines have no such rule and can release a waiter in the frame they end. For the
    /// last two waits, the list's turn is itself the condition.
    /// </summary>
    private static bool IsDue(Routine routine) => routine.WaitsFor switch
    {
        WaitForSeconds => routine.YieldedAt < Time.FrameNumber && Time.Now >= routine.DueAt,
        WaitForRealSeconds => routine.YieldedAt < Time.FrameNumber && Time.UnscaledNow >= routine.DueAt,
        AsyncOperation operation => operation.IsDone,
        Routine other => other.IsDone,
        WaitForFixedUpdate or WaitForEndOfFrame => true,
        _ => routine.YieldedAt < Time.FrameNumber,
    };

    /// <summary>Runs the routine's code until it waits for something that has not come yet.</summary>
    private void Advance(Routine routine)
    {
        routine.IsRunning = true;
        m_running.Add(routine);
        try
        {
            while (!routine.IsDone && routine.Sequences.TryPeek(out IEnumerator? steps))
            {
                Allocations.Mark begun = Allocations.Begin();
                bool goesOn = steps.MoveNext();
                Allocations.End(begun, steps);
                if (!goesOn)
                {
                    // Popped before Dispose, so a Dispose that throws is not repeated by
                    // CloseSequences. The sequence below goes on in the same frame.
                    routine.Sequences.Pop();
                    (steps as IDisposable)?.Dispose();
                }
                else if (steps.Current is IEnumerator nested)
                {
                    routine.Sequences.Push(nested);
                }
                else if (!routine.IsDone && Wait(routine, steps.Current))
                {
                    // Leaves the routine unfinished; the finally block still takes it out of
                    // m_running.
                    return;
                }
            }
        }
        catch (Exception failure)
        {
            // A failure in a nested sequence ends the whole routine; the sequences below it cannot
            // catch it.
            routine.Failure = failure;
            Log.Exception(failure, routine.Owner, "routine");
        }
        finally
        {
            routine.IsRunning = false;
            m_running.Remove(routine);
        }
        routine.IsDone = true;
        CloseSequences(routine);
    }

    /// <summary>Puts the routine where its wait ends; false when there is nothing left to wait for.</summary>
    private bool Wait(Routine routine, object? wait)
    {
        if (wait is AsyncOperation { IsDone: true } or Routine { IsDone: true })
        {
            return false;
        }
        routine.WaitsFor = wait;
        routine.YieldedAt = Time.FrameNumber;
        // The due time is kept on the routine, as waits can be shared: 1.5 seconds begun at 12
        // gives 13.5.
        routine.DueAt = wait switch
        {
            WaitForSeconds scaled => Time.Now + scaled.Seconds,
            WaitForRealSeconds real => Time.UnscaledNow + real.Seconds,
            _ => 0,
        };
        (wait switch
        {
            WaitForFixedUpdate => m_fixedStep,
            WaitForEndOfFrame => m_endOfFrame,
            _ => m_frame,
        }).Add(routine);
        return true;
    }

    private static void CloseSequences(Routine routine)
    {
        // Closes the innermost first; one that throws is logged and the rest are still closed.
        while (routine.Sequences.TryPop(out IEnumerator? steps))
        {
            try
            {
                (steps as IDisposable)?.Dispose();
            }
            catch (Exception failure)
            {
                Log.Exception(failure, routine.Owner, "routine");
            }
        }
    }
}
