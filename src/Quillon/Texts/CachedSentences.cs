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

public sealed class CachedStringFormatInt(string format = "", IFormatProvider? formatInfo = null) : CachedSentence<int>(format, formatInfo)
{
    public string GetString(int value) => GetString(value, null);
}

public sealed class CachedStringFormatIntTwoArgs(string format = "", IFormatProvider? formatInfo = null) : CachedSentence<int>(format, formatInfo)
{
    public string GetString(int arg0, int arg1) => GetString(arg0, (int?)arg1);
}

public sealed class CachedStringFormatFloat(string format = "", IFormatProvider? formatInfo = null) : CachedSentence<float>(format, formatInfo)
{
    public string GetString(float value) => GetString(value, null);
}

public sealed class CachedStringFormatFloatTwoArgs(string format = "", IFormatProvider? formatInfo = null) : CachedSentence<float>(format, formatInfo)
{
    public string GetString(float arg0, float arg1) => GetString(arg0, (float?)arg1);
}
