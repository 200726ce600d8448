namespace Corvane.Race.Net;

/// <summary>The clock on the wall, which runs on while the game pauses.</summary>
public static class RealTimer
{
    /// <summary>Ticks count from year 1, all that goes over the wire from 1970.</summary>
    private const long EpochOffsetMS = 62135596800000;

    /// <summary>Milliseconds since the beginning of 1970.</summary>
    public static long UTCTimeMilliseconds => (DateTime.UtcNow.Ticks / TimeSpan.TicksPerMillisecond) - EpochOffsetMS;
}
