/*
 * Calls listeners in list order, with zero to three arguments. Each Invoke walks the base class's
 * own list between BeginInvoke and EndInvoke, which count the running calls. While that count is
 * above zero, added and removed listeners wait in side lists, so the loop is not disturbed.
 */
namespace Quillon;

/// <summary>Listeners without arguments.</summary>
public sealed class FastAction : FastActionBase<FastAction, Action>
{
    public static void Invoke(FastAction? list)
    {
        if (list is null)
        {
            return;
        }
        try
        {
            foreach (Action listener in list.BeginInvoke())
            {
                listener();
            }
        }
        finally
        {
            // Runs even when a listener throws; otherwise the count would stay above zero and
            // later changes would never reach the list.
            list.EndInvoke();
        }
    }
}

/// <summary>Listeners that take one argument.</summary>
public sealed class FastAction<T> : FastActionBase<FastAction<T>, Action<T>>
{
    public static void Invoke(FastAction<T>? list, T arg)
    {
        if (list is null)
        {
            return;
        }
        try
        {
            foreach (Action<T> listener in list.BeginInvoke())
            {
                // An exception here skips the remaining listeners and reaches the caller.
                listener(arg);
            }
        }
        finally
        {
            list.EndInvoke();
        }
    }
}

/// <summary>Listeners that take two arguments.</summary>
public sealed class FastAction<T1, T2> : FastActionBase<FastAction<T1, T2>, Action<T1, T2>>
{
    public static void Invoke(FastAction<T1, T2>? list, T1 arg1, T2 arg2)
    {
        if (list is null)
        {
            return;
        }
        try
        {
            foreach (Action<T1, T2> listener in list.BeginInvoke())
            {
                listener(arg1, arg2);
            }
        }
        finally
        {
            list.EndInvoke();
        }
    }
}

/// <summary>Listeners that take three arguments.</summary>
public sealed class FastAction<T1, T2, T3> : FastActionBase<FastAction<T1, T2, T3>, Action<T1, T2, T3>>
{
    public static void Invoke(FastAction<T1, T2, T3>? list, T1 arg1, T2 arg2, T3 arg3)
    {
        if (list is null)
        {
            return;
        }
        try
        {
            foreach (Action<T1, T2, T3> listener in list.BeginInvoke())
            {
                listener(arg1, arg2, arg3);
            }
        }
        finally
        {
            // If a listener invokes this list again, the count goes to 2; the inner call lowers it
            // to 1 and leaves waiting changes to the outer one.
            list.EndInvoke();
        }
    }
}
