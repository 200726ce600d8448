using System.Globalization;
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Writes durations: in words, as clocks, and as race times.</summary>
public static class TimeFormatting
{
    /// <summary>Each unit short, and long for many and for one.</summary>
    private static readonly (Strings Short, Strings Plural, Strings Singular)[] s_units =
    [
        (Strings.LABEL_TIME_DAYS, Strings.LABEL_TIME_DAYS_LONG, Strings.LABEL_TIME_DAYS_LONG_SINGULAR),
        (Strings.LABEL_TIME_HOURS, Strings.LABEL_TIME_HOURS_LONG, Strings.LABEL_TIME_HOURS_LONG_SINGULAR),
        (Strings.LABEL_TIME_MINUTES, Strings.LABEL_TIME_MINUTES_LONG, Strings.LABEL_TIME_MINUTES_LONG_SINGULAR),
        (Strings.LABEL_TIME_SECONDS, Strings.LABEL_TIME_SECONDS_LONG, Strings.LABEL_TIME_SECONDS_LONG_SINGULAR),
        (Strings.LABEL_TIME_MILLISECONDS, Strings.LABEL_TIME_MILLISECONDS_LONG, Strings.LABEL_TIME_MILLISECONDS_LONG_SINGULAR),
    ];

    /// <summary>A duration in words, such as "2h 5m", or as a running clock behind its days.</summary>
    /// <param name="duration">What to write.</param>
    /// <param name="dynamic">Writes a clock, such as "1d 00:05:07".</param>
    /// <param name="spacer">Stands between words.</param>
    /// <param name="separator">Stands between the numbers of a clock.</param>
    /// <param name="largestUnitOnly">Leaves the second word out.</param>
    /// <param name="includeLeadingZeros">Lets a clock show its hours even when there are none.</param>
    /// <param name="useLongStrings">Writes "hours" in place of "h".</param>
    /// <param name="includeMs">Adds the thousandths.</param>
    public static string LocaliseDuration(TimeSpan duration, bool dynamic = false, string spacer = " ", string separator = ":",
        bool largestUnitOnly = false, bool includeLeadingZeros = false, bool useLongStrings = false, bool includeMs = false) =>
        dynamic ? Clock(duration, spacer, separator, includeLeadingZeros, useLongStrings, includeMs) : Words(duration, spacer, largestUnitOnly, useLongStrings, includeMs);

    public static string LocaliseDuration(int durationInSeconds, bool dynamic = false, string spacer = " ", string separator = ":",
        bool largestUnitOnly = false, bool includeLeadingZeros = false, bool useLongStrings = false) =>
        LocaliseDuration(TimeSpan.FromSeconds(durationInSeconds), dynamic, spacer, separator, largestUnitOnly, includeLeadingZeros, useLongStrings);

    /// <summary>One number with its unit, which any of the unit's texts names.</summary>
    public static string GetString(Strings baseString, bool useLongStrings, int value)
    {
        int unit = Array.FindIndex(s_units, texts => baseString == texts.Short || baseString == texts.Plural || baseString == texts.Singular);
        return unit < 0 ? value.ToString(CultureInfo.CurrentCulture)
            : StringTable.GetString(TextOf(unit, useLongStrings, value), value);
    }

    /// <summary>A race's time as the table of results shows it, to the thousandth.</summary>
    public static string LocaliseDynamicRaceDuration(TimeSpan duration, string separator = ":", bool includeHours = false) =>
        string.Create(CultureInfo.InvariantCulture, $"{(includeHours ? $"{duration.Hours:00}{separator}" : "")}{duration.Minutes:00}{separator}{duration.Seconds:00}{separator}{duration.Milliseconds:000}");

    /// <summary>The time of a race, a run or a lap, to the hundredth; dashes stand for none.</summary>
    public static string LocaliseTimeTrialRaceDuration(TimeSpan duration) => duration == TimeSpan.Zero ? "--:--:--" : TimeTrial(duration);

    /// <summary>How much slower (+) or faster (-) a run was than the best one, as whoever reads both times works it out.</summary>
    public static string LocaliseTimeTrialRaceDifference(TimeSpan finishTime, TimeSpan bestTime)
    {
        long difference = Hundredths(finishTime) - Hundredths(bestTime);
        return (difference > 0 ? "+" : difference < 0 ? "-" : "") + TimeTrial(TimeSpan.FromMilliseconds(10 * difference));

        static long Hundredths(TimeSpan time) => time.Ticks / (10 * TimeSpan.TicksPerMillisecond);
    }

    /// <summary>The text for a number of a unit; 0 are days, 1 hours, and so on to the thousandths.</summary>
    internal static Strings TextOf(int unit, bool useLongStrings, int value) =>
        !useLongStrings ? s_units[unit].Short : value == 1 ? s_units[unit].Singular : s_units[unit].Plural;

    private static string TimeTrial(TimeSpan duration) => duration.ToString(@"mm\:ss\:ff", CultureInfo.InvariantCulture);

    private static string Clock(TimeSpan duration, string spacer, string separator, bool includeLeadingZeros, bool useLongStrings, bool includeMs)
    {
        string days = duration.Days >= 1 ? GetString(Strings.LABEL_TIME_DAYS, useLongStrings, duration.Days) + spacer : "";
        string hours = includeLeadingZeros || duration.TotalHours >= 1 ? $"{duration.Hours:00}{separator}" : "";
        return $"{days}{hours}{duration.Minutes:00}{separator}{duration.Seconds:00}{(includeMs ? $"{separator}{duration.Milliseconds:000}" : "")}";
    }

    /// <summary>The largest unit that is not zero, and the next one if it is not zero either. Minutes that stand alone are always short.</summary>
    private static string Words(TimeSpan duration, string spacer, bool largestUnitOnly, bool useLongStrings, bool includeMs)
    {
        int[] parts = [duration.Days, duration.Hours, duration.Minutes, duration.Seconds, duration.Milliseconds];
        int first = Array.FindIndex(parts, 0, parts.Length - 1, part => part >= 1);
        if (first < 0)
        {
            return GetString(Strings.LABEL_TIME_MILLISECONDS, useLongStrings, 0);
        }
        bool hasNext = !largestUnitOnly && parts[first + 1] >= 1 && (first < 3 || includeMs);
        string words = GetString(s_units[first].Short, useLongStrings && (hasNext || first != 2), parts[first]);
        return hasNext ? words + spacer + GetString(s_units[first + 1].Short, useLongStrings, parts[first + 1]) : words;
    }
}
