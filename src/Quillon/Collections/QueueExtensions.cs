namespace Quillon.Collections;

public static class QueueExtensions
{
    /// <summary>Adds to a queue only if a condition holds.</summary>
    public static void Enqueue<T>(this Queue<T> queue, bool condition, T item)
    {
        if (condition)
        {
            queue.Enqueue(item);
        }
    }

    public static bool TryDequeue<T>(this Queue<T> queue, out T? result) => queue.TryDequeue(out result);
}
