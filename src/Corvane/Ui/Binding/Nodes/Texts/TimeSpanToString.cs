using System.Globalization;

namespace Corvane.Ui.Binding;

/// <summary>A duration by its two largest units, each size in a text of its own.</summary>
public sealed class TimeSpanToString : OutputNode<string>
{
    public BindReference<TimeSpan> Input { get; } = new();

    /// <summary>Gets days and hours.</summary>
    public BindReference<string> GreaterThanDayFormatString { get; } = new();

    /// <summary>Gets hours and minutes.</summary>
    public BindReference<string> GreaterThanHourFormatString { get; } = new();

    /// <summary>Gets minutes.</summary>
    public BindReference<string> GreaterThanMinFormatString { get; } = new();

    /// <summary>Gets seconds.</summary>
    public BindReference<string> LessThanMinFormatString { get; } = new();

    protected override string Calculate()
    {
        TimeSpan time = Input.Value;
        (BindReference<string> text, int first, int second) = time switch
        {
            { Days: >= 1 } => (GreaterThanDayFormatString, time.Days, time.Hours),
            { Hours: >= 1 } => (GreaterThanHourFormatString, time.Hours, time.Minutes),
            { Minutes: >= 1 } => (GreaterThanMinFormatString, time.Minutes, 0),
            _ => (LessThanMinFormatString, time.Seconds, 0),
        };
        return string.Format(CultureInfo.CurrentCulture, text.Value, first, second);
    }
}
