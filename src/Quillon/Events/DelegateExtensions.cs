namespace Quillon;

/// <summary>Calls the listeners of an event so that none of them can keep the others from hearing it.</summary>
public static class DelegateExtensions
{
    /// <summary>Makes the call for each listener, if there are any. One that fails is logged.</summary>
    public static void CallEach<T>(this T? listeners, Action<T> call) where T : Delegate
    {
        foreach (Delegate listener in listeners?.GetInvocationList() ?? [])
        {
            try
            {
                call((T)listener);
            }
            catch (Exception failure)
            {
                QXOutput.LogException(failure, listener.Target, listener.Method.Name);
            }
        }
    }
}
