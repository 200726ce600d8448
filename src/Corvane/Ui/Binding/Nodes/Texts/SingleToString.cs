using System.Globalization;

namespace Corvane.Ui.Binding;

/// <summary>A number as text, with up to four decimals or as many as it has.</summary>
public sealed class SingleToString : OutputNode<string>
{
    private readonly bool m_floor;
    private readonly bool m_ceil;
    private readonly int m_numberOfDecimalPlaces;

    public BindReference<float> Input { get; } = new();

    protected override string Calculate()
    {
        float value = m_floor ? MathF.Floor(Input.Value) : m_ceil ? MathF.Ceiling(Input.Value) : Input.Value;
        return value.ToString(m_numberOfDecimalPlaces is >= 1 and <= 4 ? $"F{m_numberOfDecimalPlaces}" : null, CultureInfo.CurrentCulture);
    }
}
