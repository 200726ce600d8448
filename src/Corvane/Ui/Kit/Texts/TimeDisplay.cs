using System.Globalization;
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>The time until something happens as a text, rounded up, with its units apart for screens that show them elsewhere.</summary>
public readonly record struct TimeDisplay(string FormattedTime, string Unit, string UnitSecondary)
{
    public enum DisplayType
    {
        /// <summary>As "Ends in 2 days 3 hours".</summary>
        TimeLeft,

        /// <summary>As "Starts in 2 days 3 hours".</summary>
        StartsIn,

        /// <summary>As "2 days 3 hours".</summary>
        TimeOnly,

        /// <summary>The number of the largest unit alone; the unit stands in <see cref="Unit"/>.</summary>
        Minimal,
    }

    public enum TimeUnit { Days, Hours, Minutes, Seconds }

    public static TimeDisplay GetFormattedTime(DisplayType displayType, TimeSpan timeSpan, bool shortHand = false)
    {
        bool isMinimal = displayType == DisplayType.Minimal;
        TimeSpan shown = RoundUp(timeSpan, isMinimal);
        (TimeUnit unit, int value, int next) = shown switch
        {
            { TotalDays: >= 1 } => (TimeUnit.Days, shown.Days, shown.Hours),
            { TotalHours: >= 1 } => (TimeUnit.Hours, shown.Hours, shown.Minutes),
            { TotalMinutes: >= 1 } => (TimeUnit.Minutes, shown.Minutes, shown.Seconds),
            _ => (TimeUnit.Seconds, shown.Seconds, 0),
        };
        if (isMinimal)
        {
            return new TimeDisplay(value.ToString(CultureInfo.CurrentCulture), UnitName(unit, value, shortHand), "");
        }
        string time = StringTable.GetString(TextOf(unit, value, shortHand), value), second = "";
        if (unit != TimeUnit.Seconds)
        {
            time += " " + StringTable.GetString(TextOf(unit + 1, next, shortHand), next);
            second = UnitName(unit + 1, next, shortHand);
        }
        return new TimeDisplay(displayType switch
        {
            DisplayType.TimeLeft => StringTable.GetString(Strings.LABEL_EVENTS_ENDS_IN, time),
            DisplayType.StartsIn => StringTable.GetString(Strings.LABEL_EVENTS_STARTS_IN, time),
            _ => time,
        }, UnitName(unit, value, shortHand), second);
    }

    /// <summary>Rounds up to the last unit that is shown, so that a countdown never shows less than is left. Parts of a second do not count.</summary>
    private static TimeSpan RoundUp(TimeSpan span, bool isMinimal)
    {
        if (span <= TimeSpan.Zero)
        {
            return TimeSpan.Zero;
        }
        long unit = span switch
        {
            { TotalDays: >= 1 } => isMinimal ? TimeSpan.TicksPerDay : TimeSpan.TicksPerHour,
            { TotalHours: >= 1 } => isMinimal ? TimeSpan.TicksPerHour : TimeSpan.TicksPerMinute,
            { TotalMinutes: >= 1 } when isMinimal => TimeSpan.TicksPerMinute,
            _ => TimeSpan.TicksPerSecond,
        };
        long whole = span.Ticks - (span.Ticks % TimeSpan.TicksPerSecond);
        return new TimeSpan((whole + unit - 1) / unit * unit);
    }

    private static Strings TextOf(TimeUnit unit, int value, bool shortHand) =>
        TimeFormatting.TextOf((int)unit, !shortHand, value);

    private static string UnitName(TimeUnit unit, int value, bool shortHand) => StringTable.GetString(TextOf(unit, value, shortHand), "").Trim();
}
