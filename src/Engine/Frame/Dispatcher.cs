namespace Engine;

/// <summary>Takes work from any thread and runs it on the main thread at the end of the frame, in the order of adding.</summary>
public static class Dispatcher
{
    private static readonly Queue<DispatcherTask> s_tasks = new();

    public static void AddTask(DispatcherTask task)
    {
        lock (s_tasks)
        {
            s_tasks.Enqueue(task);
        }
    }

    /// <summary>Runs all tasks, those included that the tasks themselves add. A task that fails is logged and the next one runs.</summary>
    public static void ProcessTasks()
    {
        while (TakeTask() is { } task)
        {
            try
            {
                task();
            }
            catch (Exception failure)
            {
                Log.Exception(failure, null, "dispatched task");
            }
        }
    }

    internal static void Reset()
    {
        lock (s_tasks)
        {
            s_tasks.Clear();
        }
    }

    private static DispatcherTask? TakeTask()
    {
        lock (s_tasks)
        {
            return s_tasks.TryDequeue(out DispatcherTask? task) ? task : null;
        }
    }
}
