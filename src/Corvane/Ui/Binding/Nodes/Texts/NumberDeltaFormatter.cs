using System.Globalization;

namespace Corvane.Ui.Binding;

/// <summary>A change with its sign: "+ 5".</summary>
public sealed class NumberDeltaFormatter : OutputNode<string>
{
    private readonly bool m_withSpace = true;
    private readonly bool m_integer;
    private readonly bool m_prefixOnZero = true;
    private readonly bool m_hideIfZero;

    public BindReference<float> Number { get; } = new();

    protected override string Calculate()
    {
        float value = m_integer ? MathF.Truncate(Number.Value) : Number.Value;
        if (value == 0 && m_hideIfZero)
        {
            return "";
        }
        string sign = value < 0 ? "-" : value > 0 || m_prefixOnZero ? "+" : "";
        return sign + (m_withSpace && sign.Length > 0 ? " " : "") + MathF.Abs(value).ToString(m_integer ? "0" : "0.#", CultureInfo.CurrentCulture);
    }
}
