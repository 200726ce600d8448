namespace Engine;

/// <summary>Something that ends in a later frame. Routines may wait for it.</summary>
public class AsyncOperation
{
    /// <summary>Comes once, when the operation has ended, well or not.</summary>
    public event Action<AsyncOperation>? Completed;

    public bool IsDone { get; private set; }

    /// <summary>Why the operation failed, or null.</summary>
    public Exception? Failure { get; private set; }

    /// <summary>How far the operation has come, from 0 to 1.</summary>
    public float Progress { get; set; }

    /// <summary>Ends the operation; later calls change nothing.</summary>
    public void Complete(Exception? failure = null)
    {
        if (IsDone)
        {
            return;
        }
        (IsDone, Failure, Progress) = (true, failure, 1);
        Listeners.Call(Completed, this);
    }
}
