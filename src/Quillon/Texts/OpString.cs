using System.Text;

namespace Quillon;

/// <summary>Puts short texts together with + and allocates nothing before the text is asked for.</summary>
public sealed class OpString(int capacity)
{
    private static readonly OpString s_instance = new(1024);
    private static Thread? s_singletonThread;

    private readonly StringBuilder m_builder = new(capacity);

    /// <summary>The shared text, emptied, for the thread that asked first; a new one for all others.</summary>
    public static OpString I
    {
        get
        {
            if (Interlocked.CompareExchange(ref s_singletonThread, Thread.CurrentThread, null) is { } owner && owner != Thread.CurrentThread)
            {
                return new OpString(64);
            }
            s_instance.Length = 0;
            return s_instance;
        }
    }

    public int Length
    {
        get => m_builder.Length;
        set => m_builder.Length = value;
    }

    public static implicit operator string(OpString text) => text.ToString();

    public static OpString operator +(OpString text, string? value) => text.Append(value);

    public static OpString operator +(OpString text, char value) => text.Append(value);

    public static OpString operator +(OpString text, bool value) => text.Append(value ? "True" : "False");

    public static OpString operator +(OpString text, int value) => text.Append(value);

    public static OpString operator +(OpString text, float value) => text.Append(value);

    public override string ToString() => m_builder.ToString();

    private OpString Append<T>(T value)
    {
        m_builder.Append(System.Globalization.CultureInfo.InvariantCulture, $"{value}");
        return this;
    }
}
