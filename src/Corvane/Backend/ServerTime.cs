using Corvane.Backend.Requests;
using StateServerApi;

namespace Corvane.Backend;

/// <summary>The state server's clock, by which everything runs that ends or returns at a certain time. Until it has answered, the device's clock counts.</summary>
public static class ServerTime
{
    /// <summary>A server that lives outside of this time does not know what time it is.</summary>
    private static readonly long s_earliest = DateTimeOffset.UnixEpoch.AddYears(50).ToUnixTimeMilliseconds(), s_latest = DateTimeOffset.UnixEpoch.AddYears(1000).ToUnixTimeMilliseconds();

    /// <summary>Milliseconds by which the device's clock may go faster or slower for a frame without having been set.</summary>
    private const long MostUnevenness = 1000;

    private static long s_timeAdjustmentMS;

    /// <summary>How far the device's clock was set since the server told its time, until the server has answered again.</summary>
    private static long s_unconfirmedMS;
    private static long? s_deviceAheadMS;
    private static Uri? s_uri;

    /// <summary>The device's clock, and one that only ever goes on.</summary>
    public static TimeProvider Device { get; set; } = TimeProvider.System;

    /// <summary>The server has told its time.</summary>
    public static bool IsTimeSynced { get; private set; }

    public static DateTime CurrentTime => Device.GetUtcNow().UtcDateTime.AddMilliseconds(s_timeAdjustmentMS - s_unconfirmedMS);

    /// <summary>In Unix milliseconds.</summary>
    public static long CurrentTimeMS => DeviceTimeMS + s_timeAdjustmentMS - s_unconfirmedMS;

    private static long DeviceTimeMS => Device.GetUtcNow().ToUnixTimeMilliseconds();

    public static bool HasUnixTimeBeenPassed(long unixTime) => CurrentTimeMS >= unixTime;

    /// <summary>Asks a state server for its time, and the same one again at each refresh.</summary>
    public static void InitialiseAndRefreshServerTime(string url)
    {
        s_uri = new Uri(url + "/system/serverTime");
        RefreshServerTime();
    }

    /// <summary>Asks again, since the device's clock may have been set. Without an answer the old difference counts.</summary>
    public static void RefreshServerTime()
    {
        if (s_uri is null || RESTClient.IsOffline)
        {
            return;
        }
        long unixTimeOfRequest = DeviceTimeMS;
        RESTClient.Send<ServerTimeResult>(new Request(s_uri), response =>
        {
            s_unconfirmedMS = 0;
            if (response is not null)
            {
                ServerTimeResponse(response, unixTimeOfRequest);
            }
        });
    }

    /// <summary>
    /// Notices in each frame whether somebody has set the device's clock, or the device has slept. Nothing may fall due by that, so that time goes on as before
    /// until the server has said which it is.
    /// </summary>
    public static void WatchDeviceClock()
    {
        long ahead = DeviceTimeMS - (long)Device.GetElapsedTime(0).TotalMilliseconds;
        long jump = ahead - (s_deviceAheadMS ?? ahead);
        s_deviceAheadMS = ahead;
        if (Math.Abs(jump) > MostUnevenness && IsTimeSynced && !RESTClient.IsOffline)
        {
            s_unconfirmedMS += jump;
            RefreshServerTime();
        }
    }

    /// <summary>Takes the server's answer, whose time is that of the middle between question and answer. One that makes no sense changes nothing.</summary>
    /// <param name="response">The answer.</param>
    /// <param name="unixTimeOfRequest">The device's time when it asked.</param>
    public static void ServerTimeResponse(ServerTimeResult response, long unixTimeOfRequest)
    {
        if (response.ServerTime < s_earliest || response.ServerTime > s_latest)
        {
            return;
        }
        long now = DeviceTimeMS;
        s_timeAdjustmentMS = response.ServerTime + ((now - unixTimeOfRequest) / 2) - now;
        IsTimeSynced = true;
        QXEventDispatch.GenerateEvent(EventNames.OnSynchronisedServerTime);
    }
}
