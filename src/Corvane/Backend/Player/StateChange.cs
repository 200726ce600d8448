using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>What an operation on the player's state does to a single value. Zero means "not sent", unless the record marks it as set.</summary>
internal static class StateChange
{
    public static int Apply(this UpdateOperations operation, bool reverse, int value, int sent, bool isSet = false) =>
        (int)operation.Apply(reverse, (long)value, sent, isSet);

    public static long Apply(this UpdateOperations operation, bool reverse, long value, long sent, bool isSet = false) => operation switch
    {
        UpdateOperations.Inc => reverse ? value - sent : value + sent,
        UpdateOperations.Set when !reverse && (sent != 0 || isSet) => sent,
        _ => value,
    };

    /// <summary>The same for a moment, which is sent in Unix milliseconds.</summary>
    public static DateTime Apply(this UpdateOperations operation, bool reverse, DateTime value, long sent, bool isSet = false) =>
        sent == 0 && !isSet ? value : ToTime(operation.Apply(reverse, TimeUtils.ToUnixTimeMs(value), sent, isSet));

    /// <summary>A moment that the server sent; the beginning of 1970 for one that no calendar has.</summary>
    public static DateTime ToTime(long unixTime) => TimeUtils.TryGetFromUnixTime(unixTime, out DateTime time) ? time : TimeUtils.Epoch;

    /// <summary>The moment as it is sent.</summary>
    public static long ToUnixTime(this DateTime time) => TimeUtils.ToUnixTimeMs(time);

    /// <summary>Whether the operation replaces values.</summary>
    public static bool Sets(this UpdateOperations operation, bool reverse) => operation == UpdateOperations.Set && !reverse;
}
