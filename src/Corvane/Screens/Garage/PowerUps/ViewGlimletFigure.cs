using System.Globalization;
using Corvane.Localisation;

namespace Corvane.Screens.Garage;

/// <summary>A line of a power-up's page: something that it does, how much, and what the next level adds.</summary>
public sealed class ViewGlimletFigure : Component
{
    public Bindable<Sprite?> Icon { get; } = new();

    public Bindable<string> Label { get; } = new("");

    public Bindable<string> Value { get; } = new("");

    public Bindable<string> Gain { get; } = new("");

    public void Show(GlimletFigure figure)
    {
        Icon.Value = Engine.Resources.Load<Sprite>(figure.Icon);
        Label.Value = StringTable.GetString(figure.Label);
        Value.Value = StringTable.GetString(figure.Unit, figure.Value.ToString(figure.Value < 30 ? "0.#" : "0", CultureInfo.CurrentCulture));
        Gain.Value = figure.Gain == 0 ? "" : figure.Gain.ToString(Math.Abs(figure.Gain) < 0.05f ? "+0.##;-0.##" : "+0.#;-0.#", CultureInfo.CurrentCulture);
    }
}
