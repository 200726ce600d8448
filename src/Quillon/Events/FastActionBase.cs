namespace Quillon;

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
