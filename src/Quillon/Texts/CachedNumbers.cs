using System.Globalization;
using System.Numerics;

namespace Quillon.Texts;

/// <summary>Keeps the text of the last number, so that one that does not change costs nothing.</summary>
public abstract class CachedNumber<T> where T : struct, INumber<T>
{
    private T m_cachedValue;
    private string? m_cachedString;

    public string GetString(T value)
    {
        if (m_cachedString is null || m_cachedValue != value)
        {
            (m_cachedValue, m_cachedString) = (value, Format(value));
        }
        return m_cachedString;
    }

    protected abstract string Format(T value);

    protected void Forget() => m_cachedString = null;
}

/// <summary>Plain digits.</summary>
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
        float scale = MathF.Pow(10, precision), moved = value * scale;
        int cut = float.IsFinite(moved) ? (int)moved : int.MinValue;
        return (cut / (decimal)scale).ToString("F" + precision, CultureInfo.InvariantCulture);
    }
}

/// <summary>A number as the player's language writes it.</summary>
public abstract class CachedFormatted<T>(string format) : CachedNumber<T> where T : struct, INumber<T>
{
    private string m_format = format;

    /// <summary>The text in this format, now and from now on.</summary>
    public string GetString(string format, T value)
    {
        if (format != m_format)
        {
            m_format = format;
            Forget();
        }
        return GetString(value);
    }

    protected override string Format(T value) => value.ToString(m_format, CultureInfo.CurrentCulture);
}

public sealed class CachedFormattedInt(string format = "n0") : CachedFormatted<int>(format);

public sealed class CachedFormattedFloat(string format = "n0") : CachedFormatted<float>(format);
