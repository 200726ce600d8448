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
}
