using System.Globalization;

namespace Quillon.Texts;

/// <summary>Keeps a sentence with numbers in it until one of them changes. Without a format of its own it writes them as the player's language does.</summary>
public abstract class CachedSentence<T>(string format, IFormatProvider? formatInfo) where T : struct, System.Numerics.INumber<T>
{
    private T m_cachedArg0;
    private T? m_cachedArg1;
    private string? m_cachedString;

    protected string GetString(T arg0, T? arg1)
    {
        if (m_cachedString is null || m_cachedArg0 != arg0 || m_cachedArg1 != arg1)
        {
            object[] arguments = arg1 is { } second ? [Argument(arg0), Argument(second)] : [Argument(arg0)];
            (m_cachedArg0, m_cachedArg1, m_cachedString) = (arg0, arg1, string.Format(formatInfo ?? CultureInfo.CurrentCulture, format, arguments));
        }
        return m_cachedString;
    }

    /// <summary>Whole numbers come as plain digits, whatever the sentence asks for.</summary>
    private static object Argument(T value) => value is int digits ? digits.ToString(CultureInfo.InvariantCulture) : value;
}
