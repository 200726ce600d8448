using System.Globalization;

namespace Quillon.Texts;

/// <summary>Keeps the text of the last number, so that one that does not change costs nothing.</summary>
public abstract class CachedNumber<T> where T : struct
{
    private T m_cachedValue;
    private string? m_cachedString;

    /// <summary>The number format of the player's language.</summary>
    public static IFormatProvider Language => CachedNumbers.NumberFormat();

    public string GetString(T value)
    {
        if (m_cachedString is null || !EqualityComparer<T>.Default.Equals(m_cachedValue, value))
        {
            (m_cachedValue, m_cachedString) = (value, Format(value));
        }
        return m_cachedString;
    }

    protected abstract string Format(T value);

    protected void Forget() => m_cachedString = null;
}

/// <summary>What all cached numbers share.</summary>
public static class CachedNumbers
{
    /// <summary>Gives the number format of the player's language; the game sets it.</summary>
    public static Func<IFormatProvider> NumberFormat { get; set; } = () => CultureInfo.InvariantCulture;
}

public sealed class CachedInt : CachedNumber<int>
{
    protected override string Format(int value) => value.ToString(CultureInfo.InvariantCulture);
}

public sealed class CachedFloat : CachedNumber<float>
{
    protected override string Format(float value) => value.ToString(CultureInfo.InvariantCulture);
}

/// <summary>A number with so many digits after the point, cut, not rounded.</summary>
public sealed class CachedPrecisionFloat(int precision) : CachedNumber<float>
{
    protected override string Format(float value)
    {
        double scale = Math.Pow(10, precision);
        return (Math.Truncate(value * scale) / scale).ToString("F" + precision, CultureInfo.InvariantCulture);
    }
}

/// <summary>A number in the format of the player's language.</summary>
public class CachedFormatted<T>(string format = "n0") : CachedNumber<T> where T : struct, IFormattable
{
    private string m_format = format;

    /// <summary>The text in another format from now on.</summary>
    public string GetString(string format, T value)
    {
        if (format != m_format)
        {
            m_format = format;
            Forget();
        }
        return GetString(value);
    }

    protected override string Format(T value) => value.ToString(m_format, Language);
}

public sealed class CachedFormattedInt(string format = "n0") : CachedFormatted<int>(format);

public sealed class CachedFormattedFloat(string format = "n0") : CachedFormatted<float>(format);

/// <summary>A sentence with one number in it: whole numbers appear as plain digits, whatever the sentence asks for.</summary>
public sealed class CachedStringFormat<T>(string format = "", IFormatProvider? formatInfo = null) : CachedNumber<T> where T : struct
{
    protected override string Format(T value) => string.Format(formatInfo ?? Language, format, CachedNumberTexts.Argument(value));
}

/// <summary>A sentence with two numbers in it.</summary>
public sealed class CachedStringFormatTwoArgs<T>(string format = "", IFormatProvider? formatInfo = null) : CachedNumber<(T, T)> where T : struct
{
    public string GetString(T arg0, T arg1) => GetString((arg0, arg1));

    protected override string Format((T, T) value) => string.Format(formatInfo ?? Language, format, CachedNumberTexts.Argument(value.Item1), CachedNumberTexts.Argument(value.Item2));
}

internal static class CachedNumberTexts
{
    public static object Argument<T>(T value) where T : struct => value is int digits ? digits.ToString(CultureInfo.InvariantCulture) : value;
}
