using System.Globalization;

namespace Quillon.Texts;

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
