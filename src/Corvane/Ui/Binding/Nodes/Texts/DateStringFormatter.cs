using System.Globalization;

namespace Corvane.Ui.Binding;

/// <summary>Fills a text with up to three dates, in the time of this device: {0:dd MMM} is the first.</summary>
public sealed class DateStringFormatter : OutputNode<string>
{
    public BindReference<string> String { get; } = new();

    public BindReference<DateTime> DateTime1 { get; } = new();

    public BindReference<DateTime> DateTime2 { get; } = new();

    public BindReference<DateTime> DateTime3 { get; } = new();

    protected override string Calculate() =>
        string.Format(CultureInfo.CurrentCulture, String.Value, DateTime1.Value.ToLocalTime(), DateTime2.Value.ToLocalTime(), DateTime3.Value.ToLocalTime());
}
