using System.Text;

namespace Quillon;

/// <summary>Text that is collected in a scope and handed over at its end. Without a buffer it swallows everything.</summary>
public readonly struct ScopedStringBuilder : IDisposable
{
    private readonly StringBuilder? m_stringBuilder;
    private readonly Action<StringBuilder>? m_disposeCallback;

    public ScopedStringBuilder(StringBuilder? stringBuilder, Action<StringBuilder>? disposeCallback)
    {
        (m_stringBuilder, m_disposeCallback) = (stringBuilder, disposeCallback);
        stringBuilder?.Clear();
    }

    public int Length => m_stringBuilder?.Length ?? 0;

    public void Append(string text) => m_stringBuilder?.Append(text);

    public void AppendLine(string text) => m_stringBuilder?.AppendLine(text);

    public void Dispose()
    {
        if (m_stringBuilder is not null)
        {
            m_disposeCallback?.Invoke(m_stringBuilder);
        }
    }
}
