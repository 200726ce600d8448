namespace Corvane.Ui.Binding;

/// <summary>The half of a node that all have in common: it keeps what it has made of its inputs, and tells those who follow.</summary>
public abstract class GlueNode<T> : GlueElement<T>
{
    private T? m_value;
    private bool m_isRefreshed;

    /// <summary>Whether those who follow hear of changes only; all hear of the first value.</summary>
    protected virtual bool TellsChangesOnly => false;

    public override T GetValue() => m_value!;

    public void Refresh()
    {
        (T? before, m_value) = (m_value, InternalGetValue());
        if (TellsChangesOnly && m_isRefreshed && IsSame(before, m_value))
        {
            return;
        }
        m_isRefreshed = true;
        RefreshOutputs();
    }

    protected abstract T? InternalGetValue();

    protected virtual bool IsSame(T? before, T? now) => EqualityComparer<T?>.Default.Equals(before, now);
}
