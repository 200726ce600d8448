namespace Engine;

/// <summary>Calls those who listen to an event of the engine: a failure is logged and the next one is called.</summary>
internal static class Listeners
{
    public static void Call(Action? listeners)
    {
        foreach (Action listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception failure)
            {
                Log.Exception(failure, listener.Target, listener.Method.Name);
            }
        }
    }

    public static void Call<T>(Action<T>? listeners, T value)
    {
        foreach (Action<T> listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(value);
            }
            catch (Exception failure)
            {
                Log.Exception(failure, listener.Target, listener.Method.Name);
            }
        }
    }

    /// <summary>The listeners without one of them: the last, if it listens several times.</summary>
    public static T[] Without<T>(T[] listeners, T listener) where T : Delegate
    {
        int place = Array.LastIndexOf(listeners, listener);
        return place < 0 ? listeners : [.. listeners[..place], .. listeners[(place + 1)..]];
    }
}
