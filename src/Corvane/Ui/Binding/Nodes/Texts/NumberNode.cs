using System.Globalization;
using Corvane.Localisation;

namespace Corvane.Ui.Binding;

/// <summary>A number as the player's language writes it, short when it is large.</summary>
public abstract class NumberNode<T> : OutputNode<string>
{
    private readonly bool m_abbreviate = true;
    private readonly int m_abbreviateThreshold = 10000;
    private readonly int m_decimalPlaces = 1;
    private readonly bool m_commaSeparate = true;

    public BindReference<T> Number { get; } = new();

    protected string Write(long number) =>
        m_abbreviate && number >= m_abbreviateThreshold ? LanguageUtils.FormatNumber(number, m_decimalPlaces, abbreviate: true)
        : m_commaSeparate ? LanguageUtils.FormatNumber(number)
        : number.ToString(CultureInfo.CurrentCulture);
}
