/*
 * Converts between DateTime, Unix milliseconds or seconds, and text, and offers small helpers for
 * comparing times. Conversions from Unix time count from Epoch and give UTC dates, while the
 * millisecond conversions back read a date's ticks without looking at its zone. Nothing here keeps
 * state, so calls need no order.
 */
using System.Globalization;

namespace Quillon;

/// <summary>Between dates, milliseconds since 1970, and seconds.</summary>
public static class TimeUtils
{
    public const int NanosecondsPerMicrosecond = 1000;
    public const int NanosecondsPerMillisecond = 1000000;
    public const int MicrosecondsPerMillisecond = 1000;
    public const int MillisecondsPerSecond = 1000;
    public const int MillisecondsPerMinute = 60000;
    public const int MillisecondsPerHour = 3600000;
    public const int MillisecondsPerDay = 86400000;
    public const double SecondsPerMillisecond = 0.001;
    public const int SecondsPerMinute = 60;
    public const int SecondsPerHour = 3600;
    public const int SecondsPerDay = 86400;
    public const int MinutesPerHour = 60;
    public const int HoursPerDay = 24;
    public const string DateStringFormat = "dd/MM/yyyy";
    public const string DateTimeStringFormat = "dd/MM/yyyy HH:mm";

    public static readonly DateTime Epoch = DateTime.UnixEpoch;

    /// <summary>The date, in UTC; times outside the calendar fail.</summary>
    public static DateTime FromUnixTime(long unixTime) => Epoch.AddMilliseconds(unixTime);

    public static DateTime FromUnixTime(ulong unixTime) => Epoch.AddMilliseconds(unixTime);

    public static bool TryGetFromUnixTime(long unixTime, out DateTime dateTime)
    {
        // The first and last whole milliseconds that a DateTime can hold, so that FromUnixTime is
        // only called where it cannot throw. Outside them the result is false and the default
        // date.
        const long first = -62135596800000, last = 253402300799999;
        bool valid = unixTime is >= first and <= last;
        dateTime = valid ? FromUnixTime(unixTime) : default;
        return valid;
    }

    /// <summary>
    /// The cap keeps the cast from turning huge values negative; long.MaxValue itself lies beyond
    /// the last valid time and is refused.
    /// </summary>
    public static bool TryGetFromUnixTime(ulong unixTime, out DateTime dateTime) => TryGetFromUnixTime((long)Math.Min(unixTime, long.MaxValue), out dateTime);

    public static long ToUnixTime(DateTime date) => ToUnixTimeMs(date);

    /// <summary>Milliseconds since 1970 of a date taken as it stands, whatever its time zone.</summary>
    public static long ToUnixTimeMs(DateTime date) => (long)Math.Round((date.Ticks - Epoch.Ticks) / (double)TimeSpan.TicksPerMillisecond);

    /// <summary>Whole seconds since 1970; local dates are turned into UTC.</summary>
    public static long ToUnixTimeSeconds(DateTime date) => (date.ToUniversalTime() - Epoch).Ticks / TimeSpan.TicksPerSecond;

    public static bool DateFromString(string? dateString, out DateTime returnedDate) => Parse(dateString, DateStringFormat, out returnedDate);

    public static bool DateTimeFromString(string? dateTimeString, out DateTime returnedDateTime) => Parse(dateTimeString, DateTimeStringFormat, out returnedDateTime);

    /// <summary>
    /// The slashes of the format become the current culture's date separator, so the text can
    /// differ between machines.
    /// </summary>
    public static string DateToString(DateTime date) => date.ToString(DateStringFormat, CultureInfo.CurrentCulture);

    public static string DateTimeToString(DateTime dateTime) => dateTime.ToString(DateTimeStringFormat, CultureInfo.CurrentCulture);

    /// <summary>Reads alike on every machine.</summary>
    public static string DateTimeToStringInvariant(DateTime dateTime) => dateTime.ToString(DateTimeStringFormat, CultureInfo.InvariantCulture);

    public static double MillisecondsToSeconds(long milliseconds) => milliseconds * SecondsPerMillisecond;

    /// <summary>
    /// Meant for short spans: as a float, the count is exact for every whole number only up to
    /// 16777216 milliseconds, about 4.7 hours.
    /// </summary>
    public static float DeltaMillisecondsToSeconds(long milliseconds) => milliseconds * (float)SecondsPerMillisecond;

    /// <summary>
    /// The cast cuts towards zero: 0.0019 seconds give 1 millisecond, not 2.
    /// </summary>
    public static int DeltaSecondsToMilliseconds(float seconds) => (int)(seconds * MillisecondsPerSecond);

    public static long SecondsToMilliseconds(double seconds) => (long)(seconds * MillisecondsPerSecond);

    /// <summary>The next time that so many milliseconds have passed since midnight.</summary>
    public static DateTime GetNextDatePastUtcMidnight(DateTime startTime, long millisecondsPastMidnight)
    {
        // Midnight is that of startTime's own date, taken as it stands. With 28800000 (08:00), a
        // start at 07:00 gives 08:00 the same day, and a start at 10:00 gives 08:00 the next day.
        // A start at exactly 08:00 also moves on a day, since the target must lie strictly ahead.
        long target = ToUnixTimeMs(startTime.Date) + millisecondsPastMidnight;
        return FromUnixTime(ToUnixTimeMs(startTime) < target ? target : target + MillisecondsPerDay);
    }

    /// <summary>Whether a moment has come since the last look.</summary>
    public static bool HasTimePassedThresholdSinceLastCheck<T>(T previousCheck, T threshold, T currentTime) where T : IComparable<T> =>
        previousCheck.CompareTo(threshold) < 0 && threshold.CompareTo(currentTime) <= 0;

    public static DateTime Min(DateTime time, DateTime other) => time <= other ? time : other;

    public static DateTime Max(DateTime time, DateTime other) => time >= other ? time : other;

    /// <summary>
    /// The lower bound is tested first, so it wins for times below it even if min lies after max.
    /// </summary>
    public static DateTime Clamp(DateTime time, DateTime min, DateTime max) => time < min ? min : time > max ? max : time;

    /// <summary>
    /// Null or text that differs from the format gives false and the default date. A parsed date
    /// has no time zone: its Kind is Unspecified.
    /// </summary>
    private static bool Parse(string? text, string format, out DateTime date) =>
        DateTime.TryParseExact(text, format, CultureInfo.InvariantCulture, DateTimeStyles.None, out date);
}
