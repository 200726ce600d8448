using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Ui.Binding;

/// <summary>A whole number as text, as a quantity ("×3") if wanted. One of its values may stand for "not known yet".</summary>
public sealed class NumberStringFormatter : NumberNode<int>
{
    private readonly bool m_quantity;
    private readonly bool m_replaceUninitialisedValue;
    private readonly int m_valueToReplace = -1;

    protected override string Calculate()
    {
        string text = m_replaceUninitialisedValue && Number.Value == m_valueToReplace ? StringTable.GetString(Strings.NUMBER_NO_VALUE) : Write(Number.Value);
        return m_quantity ? StringTable.GetString(Strings.NUMBER_QUANTITY, text) : text;
    }
}
