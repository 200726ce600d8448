namespace Corvane.Race.Net;

/// <summary>The time outside, which runs on while the game pauses. A clock that somebody sets moves it neither forward nor back.</summary>
public static class RealTimer
{
    private static readonly long s_begin = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() - RunningMilliseconds;

    /// <summary>Milliseconds since the beginning of 1970.</summary>
    public static long UTCTimeMilliseconds => s_begin + RunningMilliseconds;

    private static long RunningMilliseconds => (long)(Time.RealSinceStart * 1000);
}
