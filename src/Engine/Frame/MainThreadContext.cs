using System.Collections.Concurrent;

namespace Engine;

/// <summary>Brings the continuations of awaited tasks back to the main thread, once a frame.</summary>
internal sealed class MainThreadContext : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> m_posted = new();
    private readonly int m_thread = Environment.CurrentManagedThreadId;

    public override void Post(SendOrPostCallback d, object? state) => m_posted.Enqueue((d, state));

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (Environment.CurrentManagedThreadId == m_thread)
        {
            d(state);
            return;
        }
        using var done = new ManualResetEventSlim();
        Post(s =>
        {
            try
            {
                d(s);
            }
            finally
            {
                done.Set();
            }
        }, state);
        done.Wait();
    }

    public void Run()
    {
        for (int left = m_posted.Count; left > 0 && m_posted.TryDequeue(out (SendOrPostCallback Call, object? State) next); left--)
        {
            try
            {
                next.Call(next.State);
            }
            catch (Exception failure)
            {
                Log.Exception(failure, null, "continuation");
            }
        }
    }
}
