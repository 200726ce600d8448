/*
 * Queues callbacks with their argument from any thread and runs them in an update of the process
 * manager. AddAction enqueues first, then has Dispatcher run Register if no valid system exists,
 * and the new system's Update drains the queue. The static fields exist once per T, so each
 * argument type has its own queue and system.
 */
using System.Collections.Concurrent;

namespace Quillon;

/// <summary>Takes calls with an argument from any thread to the main thread, which makes them in its next update.</summary>
public sealed class MainThreadGenericDispatcher<T> : ISystem
{
    private static readonly ConcurrentQueue<(Action<T> Callback, T Parameter)> s_actionQueue = new();
    private static SystemRef? s_dispatcherRef;

    private MainThreadGenericDispatcher() => ProcessManager.SubscribeToAction(this, SystemAction.Update, Update);

    public static void AddAction(Action<T> callback, T parameter)
    {
        s_actionQueue.Enqueue((callback, parameter));
        if (s_dispatcherRef?.IsValid != true)
        {
            Dispatcher.AddTask(Register);
        }
    }

    private static void Register()
    {
        // Checked again because several AddAction calls may each have queued Register before the
        // first one ran.
        if (s_dispatcherRef?.IsValid != true)
        {
            s_dispatcherRef = ProcessManager.RegisterSystem(new MainThreadGenericDispatcher<T>());
        }
    }

    private static void Update(object? context)
    {
        while (s_actionQueue.TryDequeue(out (Action<T> Callback, T Parameter) action))
        {
            action.Callback(action.Parameter);
        }
    }
}

/// <summary>The same for calls with two arguments.</summary>
public static class MainThreadGenericDispatcher<T1, T2>
{
    /// <summary>
    /// Packs callback and arguments into one tuple, so the static lambda captures nothing.
    /// </summary>
    public static void AddAction(Action<T1, T2> callback, T1 parameter1, T2 parameter2) => MainThreadGenericDispatcher<(Action<T1, T2> Callback, T1 Parameter1, T2 Parameter2)>
        .AddAction(static action => action.Callback(action.Parameter1, action.Parameter2), (callback, parameter1, parameter2));
}
