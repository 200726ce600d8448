using Corvane.Backend.Requests;
using StateServerApi;

namespace Corvane.Backend;

/// <summary>The state server's clock, by which everything runs that ends or returns at a certain time. Until it has answered, the device's clock counts.</summary>
public static class ServerTime
{
    private static long s_timeAdjustmentMS;
    private static Uri? s_uri;

    /// <summary>The server has told its time.</summary>
    public static bool IsTimeSynced { get; private set; }

    public static DateTime CurrentTime => DateTime.UtcNow.AddMilliseconds(s_timeAdjustmentMS);

    /// <summary>In Unix milliseconds.</summary>
    public static long CurrentTimeMS => DeviceTimeMS + s_timeAdjustmentMS;

    private static long DeviceTimeMS => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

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
            if (response is not null)
            {
                ServerTimeResponse(response, unixTimeOfRequest);
            }
        });
    }

    /// <summary>Takes the server's answer, whose time is that of the middle between question and answer. An empty answer changes nothing.</summary>
    /// <param name="response">The answer.</param>
    /// <param name="unixTimeOfRequest">The device's time when it asked.</param>
    public static void ServerTimeResponse(ServerTimeResult response, long unixTimeOfRequest)
    {
        if (response.ServerTime == 0)
        {
            return;
        }
        long now = DeviceTimeMS;
        s_timeAdjustmentMS = response.ServerTime + ((now - unixTimeOfRequest) / 2) - now;
        IsTimeSynced = true;
        QXEventDispatch.GenerateEvent("OnSynchronisedServerTime");
    }
}
