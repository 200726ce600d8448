using System.Globalization;

namespace Corvane.Ui.Binding;

/// <summary>A number, or "99+" for all beyond the highest that is shown.</summary>
public sealed class NumberCutOffFormatter : OutputNode<string>
{
    private readonly int m_cutOff;

    public BindReference<int> Input { get; } = new();

    protected override string Calculate() => m_cutOff > 0 && Input.Value > m_cutOff
        ? string.Create(CultureInfo.CurrentCulture, $"{m_cutOff}+")
        : Input.Value.ToString(CultureInfo.CurrentCulture);
}
