namespace Quillon;

/// <summary>A list of listeners of any kind.</summary>
public interface IFastAction
{
    int GetInvocationListCount();
}

/// <summary>
/// A list of listeners that starts absent: adding the first one creates it, and invoking or removing from an absent one does nothing.
/// An invocation runs over the listeners that were present when it began; what they add and remove counts from its end on, first the added ones.
/// </summary>
public abstract class FastActionBase<TFastAction, TAction> : IFastAction
    where TFastAction : FastActionBase<TFastAction, TAction>, new()
    where TAction : Delegate
{
    private readonly List<TAction> m_invocationList = new(1);
    private readonly List<TAction> m_addedList = [];
    private readonly List<TAction> m_removedList = [];
    private int m_activeInvocations;

    public static TFastAction? operator +(FastActionBase<TFastAction, TAction>? fastAction, TAction? listener)
    {
        if (listener is not null)
        {
            fastAction ??= new TFastAction();
            (fastAction.m_activeInvocations > 0 ? fastAction.m_addedList : fastAction.m_invocationList).Add(listener);
        }
        return (TFastAction?)fastAction;
    }

    public static TFastAction? operator -(FastActionBase<TFastAction, TAction>? fastAction, TAction? listener)
    {
        if (fastAction is null || listener is null)
        {
            return (TFastAction?)fastAction;
        }
        if (fastAction.m_activeInvocations > 0)
        {
            fastAction.m_removedList.Add(listener);
        }
        else
        {
            fastAction.m_invocationList.Remove(listener);
        }
        return (TFastAction)fastAction;
    }

    /// <summary>Adds a listener unless it is there already.</summary>
    public static TFastAction? AddUnique(FastActionBase<TFastAction, TAction>? fastAction, TAction? listener) =>
        listener is not null && fastAction is not null && (fastAction.m_invocationList.Contains(listener) || fastAction.m_addedList.Contains(listener))
            ? (TFastAction)fastAction : fastAction + listener;

    public int GetInvocationListCount() => m_invocationList.Count;

    public IReadOnlyList<TAction> GetInvocationList() => m_invocationList;

    /// <summary>The listeners; they stay as they are until <see cref="EndInvoke"/>.</summary>
    private protected List<TAction> BeginInvoke()
    {
        m_activeInvocations++;
        return m_invocationList;
    }

    private protected void EndInvoke()
    {
        if (--m_activeInvocations > 0)
        {
            return;
        }
        m_invocationList.AddRange(m_addedList);
        m_addedList.Clear();
        foreach (TAction listener in m_removedList)
        {
            m_invocationList.Remove(listener);
        }
        m_removedList.Clear();
    }
}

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
            list.EndInvoke();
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

    /// <summary>The list with a listener, which it holds no second time.</summary>
    public static TFastAction? AddUnique<TFastAction, TAction>(this FastActionBase<TFastAction, TAction>? fastAction, TAction? listener)
        where TFastAction : FastActionBase<TFastAction, TAction>, new() where TAction : Delegate => FastActionBase<TFastAction, TAction>.AddUnique(fastAction, listener);
}
