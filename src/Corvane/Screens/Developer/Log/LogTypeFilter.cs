using System.Globalization;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <summary>Tells how many texts of a kind there are, and whether they are listed.</summary>
public sealed class LogTypeFilter : Component
{
    private readonly EngineLogType m_type;

    public EngineLogType Type => m_type;

    public Bindable<string> Label { get; } = new("");

    public Bindable<bool> IsOn { get; } = new();

    /// <param name="count">How many there are; null where that does not matter.</param>
    /// <param name="isOn">Whether they are wanted.</param>
    public void Show(int? count, bool isOn) => (Label.Value, IsOn.Value) = (string.Create(CultureInfo.InvariantCulture, $"{m_type} {count}"), isOn);
}
