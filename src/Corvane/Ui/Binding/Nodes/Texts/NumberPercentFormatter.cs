using System.Globalization;

namespace Corvane.Ui.Binding;

/// <summary>A share as text: "42%".</summary>
public sealed class NumberPercentFormatter : OutputNode<string>
{
    private readonly bool m_integer = true;
    private readonly bool m_prefix;
    private readonly bool m_withSpace;
    private readonly bool m_multiplyBy100;
    private readonly bool m_floor;
    private readonly int m_decimalPlaces = 1;

    public BindReference<float> Number { get; } = new();

    protected override string Calculate()
    {
        float value = Number.Value * (m_multiplyBy100 ? 100 : 1);
        value = m_floor ? MathF.Floor(value) : value;
        string sign = !m_prefix ? "" : value < 0 ? "-" : "+";
        return sign + (m_prefix && m_withSpace ? " " : "") + MathF.Abs(value).ToString(m_integer ? "0" : $"F{m_decimalPlaces}", CultureInfo.CurrentCulture) + "%";
    }
}
