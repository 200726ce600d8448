using System.Globalization;

namespace Corvane.Screens.Developer;

/// <summary>A button that leads to a page of the log.</summary>
public sealed class LogPage : Component
{
    public Bindable<string> Label { get; } = new("");

    public Bindable<bool> IsThere { get; } = new();

    /// <summary>It leads somewhere else than to the page that is shown.</summary>
    public Bindable<bool> LeadsOn { get; } = new();

    /// <param name="page">Counts from 0.</param>
    /// <param name="pages">How many there are.</param>
    /// <param name="shown">The one that is read.</param>
    public void Show(int page, int pages, int shown) => (Label.Value, IsThere.Value, LeadsOn.Value) = ((page + 1).ToString(CultureInfo.InvariantCulture), page < pages, page != shown);
}
