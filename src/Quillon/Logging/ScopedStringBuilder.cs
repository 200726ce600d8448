using System.Text;

namespace Quillon;

/// <summary>Text that is collected in a scope and handed over at its end. Without a buffer it swallows everything.</summary>
public readonly struct ScopedStringBuilder(StringBuilder? stringBuilder, Action<StringBuilder>? disposeCallback) : IDisposable
{
    public int Length => stringBuilder?.Length ?? 0;

    public void Append(string text) => stringBuilder?.Append(text);

    public void AppendLine(string text) => stringBuilder?.AppendLine(text);

    public void Dispose()
    {
        if (stringBuilder is not null)
        {
            disposeCallback?.Invoke(stringBuilder);
        }
    }
}
