using System.Globalization;

namespace Corvane.Localisation;

/// <summary>Writes numbers as the player's language does, and short if wanted: 1,234,567 or 1.23M.</summary>
public sealed class LanguageUtils : ComponentSingleton<LanguageUtils>
{
    private readonly string m_separatorID = "";
    private readonly string m_decimalID = "";
    private readonly string m_thousandsID = "";
    private readonly string m_millionsID = "";
    private readonly string m_billionsID = "";
    private NumberFormatInfo? m_numberFormatter;

    public static string FormatNumber(double number) => FormatNumber(number, 0, abbreviate: false);

    /// <summary>The number with so many decimals. Short numbers lose what does not fit, and zeros at their end.</summary>
    public static string FormatNumber(double number, int decimalPlaces, bool abbreviate) =>
        Instance.OrNull()?.Format(number, decimalPlaces, abbreviate) ?? number.ToString($"n{decimalPlaces}", CultureInfo.CurrentCulture);

    protected override void Awake()
    {
        base.Awake();
        StringTable.StringsTableHandlers += Forget;
    }

    protected override void OnDestroy()
    {
        StringTable.StringsTableHandlers -= Forget;
        base.OnDestroy();
    }

    private static string Text(string id) => StringTable.GetString(StringTable.GetStringID(id));

    private void Forget() => m_numberFormatter = null;

    private string Format(double number, int decimalPlaces, bool abbreviate)
    {
        m_numberFormatter ??= MakeFormatter();
        if (!abbreviate)
        {
            return number.ToString($"n{decimalPlaces}", m_numberFormatter);
        }
        (double value, string pattern) = number switch
        {
            < 1e6 => (number / 1e3, m_thousandsID),
            < 1e9 => (number / 1e6, m_millionsID),
            _ => (number / 1e9, m_billionsID),
        };
        if (decimalPlaces > 0)
        {
            value = Math.Floor(value * Math.Pow(10, decimalPlaces)) / Math.Pow(10, decimalPlaces);
            while (decimalPlaces > 0 && Math.Round(value * Math.Pow(10, decimalPlaces)) % 10 == 0)
            {
                decimalPlaces--;
            }
        }
        return string.Format(m_numberFormatter, Text(pattern), value.ToString($"n{decimalPlaces}", m_numberFormatter));
    }

    private NumberFormatInfo MakeFormatter()
    {
        var format = (NumberFormatInfo)CultureInfo.InvariantCulture.NumberFormat.Clone();
        if (Text(m_decimalID) is { Length: > 0 } decimalSeparator)
        {
            (format.NumberDecimalSeparator, format.NumberGroupSeparator) = (decimalSeparator, Text(m_separatorID));
        }
        return format;
    }
}
