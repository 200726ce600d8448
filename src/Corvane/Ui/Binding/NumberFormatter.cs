using Corvane.Localisation;

namespace Corvane.Ui.Binding;

/// <summary>Writes a number as the player's language does.</summary>
public sealed class NumberFormatter : Component
{
    private readonly int m_decimalPlaces;

    public double Number
    {
        get;
        set
        {
            field = value;
            Output.Value = LanguageUtils.FormatNumber(value, m_decimalPlaces, abbreviate: false);
        }
    }

    public Bindable<string> Output { get; } = new("");
}
