using System.Globalization;
using System.Text;

namespace Quillon;

/// <summary>Puts short texts together with + and allocates nothing before the text is asked for. Numbers read alike on every machine.</summary>
public sealed class OpString(int capacity)
{
    private static readonly OpString s_instance = new(1024);
    private static Thread? s_singletonThread;

    private StringBuilder m_builder = new(capacity);

    /// <summary>The shared text, emptied, for the thread that asked first; a new one for all others.</summary>
    public static OpString i
    {
        get
        {
            if (Interlocked.CompareExchange(ref s_singletonThread, Thread.CurrentThread, null) is { } owner && owner != Thread.CurrentThread)
            {
                return small;
            }
            s_instance.Length = 0;
            return s_instance;
        }
    }

    public static OpString small => new(64);

    public static OpString medium => new(256);

    public static OpString large => new(1024);

    public int Capacity
    {
        get => m_builder.Capacity;
        set => m_builder.Capacity = value;
    }

    public int Length
    {
        get => m_builder.Length;
        set => m_builder.Length = value;
    }

    public static implicit operator string(OpString text) => text.ToString();

    public static OpString operator +(OpString text, string? value) => text.Append(value);

    public static OpString operator +(OpString text, char value) => text.Append(value);

    public static OpString operator +(OpString text, char[]? value) => text.Append(value.AsSpan());

    public static OpString operator +(OpString text, StringBuilder? value)
    {
        text.m_builder.Append(value);
        return text;
    }

    public static OpString operator +(OpString text, bool value) => text.Append(value);

    public static OpString operator +(OpString text, byte value) => text.Append(value);

    public static OpString operator +(OpString text, short value) => text.Append(value);

    public static OpString operator +(OpString text, int value) => text.Append(value);

    public static OpString operator +(OpString text, uint value) => text.Append(value);

    public static OpString operator +(OpString text, float value) => text.Append(value);

    public static OpString Create(int capacity) => new(capacity);

    public OpString Remove(int startIndex, int length)
    {
        m_builder.Remove(startIndex, length);
        return this;
    }

    public OpString Replace(string oldValue, string newValue)
    {
        m_builder.Replace(oldValue, newValue);
        return this;
    }

    /// <summary>Empties the text and gives its memory back.</summary>
    public void Clear() => m_builder = new StringBuilder(0);

    public OpString ToLower() => Change(char.ToLowerInvariant);

    public OpString ToUpper() => Change(char.ToUpperInvariant);

    /// <summary>Takes white space off both ends; a text of nothing else stays as it is.</summary>
    public OpString Trim() => TrimEnd().TrimStart();

    public OpString TrimStart()
    {
        int start = 0;
        while (start < Length && char.IsWhiteSpace(m_builder[start]))
        {
            start++;
        }
        return start < Length ? Remove(0, start) : this;
    }

    public OpString TrimEnd()
    {
        int end = Length;
        while (end > 0 && char.IsWhiteSpace(m_builder[end - 1]))
        {
            end--;
        }
        Length = end > 0 ? end : Length;
        return this;
    }

    public override string ToString() => m_builder.ToString();

    private OpString Append<T>(T value)
    {
        m_builder.Append(CultureInfo.InvariantCulture, $"{value}");
        return this;
    }

    private OpString Append(ReadOnlySpan<char> value)
    {
        m_builder.Append(value);
        return this;
    }

    private OpString Change(Func<char, char> change)
    {
        for (int place = 0; place < Length; place++)
        {
            m_builder[place] = change(m_builder[place]);
        }
        return this;
    }
}
