namespace Quillon;

/// <summary>
/// A list of listeners that starts absent: adding the first one creates it, and invoking or removing from an absent one does nothing.
/// An invocation runs over the listeners that were present when it began.
/// </summary>
public abstract class FastActionBase<TFastAction, TAction>
    where TFastAction : FastActionBase<TFastAction, TAction>, new()
    where TAction : Delegate
{
    private TAction[] m_invocationList = [];

    public static TFastAction? operator +(FastActionBase<TFastAction, TAction>? fastAction, TAction? listener)
    {
        if (listener is null)
        {
            return (TFastAction?)fastAction;
        }
        fastAction ??= new TFastAction();
        fastAction.m_invocationList = [.. fastAction.m_invocationList, listener];
        return (TFastAction)fastAction;
    }

    public static TFastAction? operator -(FastActionBase<TFastAction, TAction>? fastAction, TAction? listener)
    {
        int place = fastAction is null || listener is null ? -1 : Array.IndexOf(fastAction.m_invocationList, listener);
        if (place >= 0)
        {
            TAction[] old = fastAction!.m_invocationList;
            fastAction.m_invocationList = [.. old[..place], .. old[(place + 1)..]];
        }
        return (TFastAction?)fastAction;
    }

    /// <summary>Adds a listener unless it is there already.</summary>
    public static TFastAction? AddUnique(TFastAction? fastAction, TAction? listener) =>
        fastAction is not null && Array.IndexOf(fastAction.m_invocationList, listener) >= 0 ? fastAction : fastAction + listener;

    public int GetInvocationListCount() => m_invocationList.Length;

    public IReadOnlyList<TAction> GetInvocationList() => m_invocationList;

    private protected static ReadOnlySpan<TAction> Listeners(TFastAction? fastAction) => fastAction is null ? default : fastAction.m_invocationList;
}

/// <summary>Listeners without arguments.</summary>
public sealed class FastAction : FastActionBase<FastAction, Action>
{
    public static void Invoke(FastAction? list)
    {
        foreach (Action listener in Listeners(list))
        {
            listener();
        }
    }
}

/// <summary>Listeners that take one argument.</summary>
public sealed class FastAction<T> : FastActionBase<FastAction<T>, Action<T>>
{
    public static void Invoke(FastAction<T>? list, T arg)
    {
        foreach (Action<T> listener in Listeners(list))
        {
            listener(arg);
        }
    }
}

/// <summary>Listeners that take two arguments.</summary>
public sealed class FastAction<T1, T2> : FastActionBase<FastAction<T1, T2>, Action<T1, T2>>
{
    public static void Invoke(FastAction<T1, T2>? list, T1 arg1, T2 arg2)
    {
        foreach (Action<T1, T2> listener in Listeners(list))
        {
            listener(arg1, arg2);
        }
    }
}

/// <summary>Listeners that take three arguments.</summary>
public sealed class FastAction<T1, T2, T3> : FastActionBase<FastAction<T1, T2, T3>, Action<T1, T2, T3>>
{
    public static void Invoke(FastAction<T1, T2, T3>? list, T1 arg1, T2 arg2, T3 arg3)
    {
        foreach (Action<T1, T2, T3> listener in Listeners(list))
        {
            listener(arg1, arg2, arg3);
        }
    }
}

/// <summary>Lets callers raise a list that may still be absent.</summary>
public static class FastActionExtensions
{
    public static void Invoke(this FastAction? fastAction) => FastAction.Invoke(fastAction);

    public static void Invoke<T>(this FastAction<T>? fastAction, T arg) => FastAction<T>.Invoke(fastAction, arg);

    public static void Invoke<T1, T2>(this FastAction<T1, T2>? fastAction, T1 arg1, T2 arg2) => FastAction<T1, T2>.Invoke(fastAction, arg1, arg2);

    public static void Invoke<T1, T2, T3>(this FastAction<T1, T2, T3>? fastAction, T1 arg1, T2 arg2, T3 arg3) =>
        FastAction<T1, T2, T3>.Invoke(fastAction, arg1, arg2, arg3);
}
