using RaceServerAPI;

namespace Corvane.Race.Net;

public sealed partial class Session
{
    private const int MaxSynchronizations = 3;

    /// <summary>No clock shows more milliseconds, and no answer takes longer.</summary>
    private const long LatestTime = 100_000_000_000_000;
    private const long LongestAnswer = 30000;

    /// <summary>Server time minus this device's time.</summary>
    private double m_serverTimeOffsetSeconds;

    private readonly LatencyCalculator m_serverTimeOffsetCalculator = new();
    private int m_numSynchronizations;
    private bool m_overriden;
    private long m_utcTime = RealTimer.UTCTimeMilliseconds;
    private long m_unscaledTime = TimeUtils.SecondsToMilliseconds(Time.UnscaledNow);
    private long m_fixedUnscaledTime = TimeUtils.SecondsToMilliseconds(Time.UnscaledNow);
    private double m_runningTime;

    /// <summary>The race clock at the start; 0 before it is known.</summary>
    public long StartTimeMilliseconds { get; private set; }

    /// <summary>The race clock at which the server ends the race; 0 before it is known.</summary>
    public long EndTimeMilliseconds { get; private set; }

    /// <summary>Race time, which stands still in a pause.</summary>
    public long RunningTimeMilliseconds => TimeUtils.SecondsToMilliseconds(m_runningTime);

    /// <summary>This device's own clock: races without a server run on the game's time, which pauses with it.</summary>
    public double SystemTimeSeconds => IsLocalConnection ? Time.Now : TimeUtils.MillisecondsToSeconds(m_unscaledTime);

    public long SystemTimeMilliseconds => TimeUtils.SecondsToMilliseconds(SystemTimeSeconds);

    public double ServerTimeSeconds => SystemTimeSeconds + m_serverTimeOffsetSeconds;

    public long ServerTimeMilliseconds => TimeUtils.SecondsToMilliseconds(ServerTimeSeconds);

    /// <summary>The race clock, with which actions and finishes are stamped.</summary>
    public long FixedServerTimeMilliseconds =>
        IsLocalConnection ? ServerTimeMilliseconds : TimeUtils.SecondsToMilliseconds(TimeUtils.MillisecondsToSeconds(m_fixedUnscaledTime) + m_serverTimeOffsetSeconds);

    /// <summary>The race clock when a share of this frame's way was driven, from 0 to 1.</summary>
    public long GetTimeWithinFrame(float share) => TimeUtils.SecondsToMilliseconds(ServerTimeSeconds - ((1 - share) * Time.Delta));

    public long TimeOffsetMs
    {
        get => TimeUtils.SecondsToMilliseconds(m_serverTimeOffsetSeconds);
        set => m_serverTimeOffsetSeconds = TimeUtils.MillisecondsToSeconds(value);
    }

    /// <summary>The time on the wall in this frame. Once one of these three is set from outside, the session no longer reads its clocks.</summary>
    public long UtcTime { get => m_utcTime; set => (m_utcTime, m_overriden) = (value, true); }

    public long UnscaledTime { get => m_unscaledTime; set => (m_unscaledTime, m_overriden) = (value, true); }

    public long FixedUnscaledTime { get => m_fixedUnscaledTime; set => (m_fixedUnscaledTime, m_overriden) = (value, true); }

    private void SampleClocks()
    {
        if (!m_overriden)
        {
            m_utcTime = RealTimer.UTCTimeMilliseconds;
            double now = Time.UnscaledNow + Time.Skipped;       // the other games of the race have gone on while this one was held up
            m_unscaledTime = TimeUtils.SecondsToMilliseconds(now);
            m_fixedUnscaledTime = TimeUtils.SecondsToMilliseconds(Math.Floor(now / Time.FixedStep) * Time.FixedStep);
        }
    }

    private void Dispatcher_OnGameStateSynchronizing()
    {
        Refuse("tried to synchronise to", GameState != GameStateType.Loaded);
        m_numSynchronizations = 0;
        m_serverTimeOffsetCalculator.Reset();
        SendClock();
        Enter(GameStateType.Loaded, GameStateType.Synchronizing, "tried to synchronise to");
    }

    private void SendClock()
    {
        ClientClock clock = ClientClock.GetEncodingInstance();
        clock.ClientTime = m_utcTime;
        m_connection.SendMessage(clock);
    }

    /// <summary>Three answers make the race clock: half the way there and back is taken off each.</summary>
    private void Dispatcher_OnServerClock(ServerClock clock)
    {
        if (m_numSynchronizations < 0)
        {
            LeaveIfSlept(clock.ServerTime);
            return;
        }
        Refuse("was told an impossible time to", clock.ServerTime is < 0 or > LatestTime || m_utcTime - clock.ClientTime is < 0 or > LongestAnswer);
        m_serverTimeOffsetCalculator.Add(TimeUtils.MillisecondsToSeconds(clock.ServerTime + ((m_utcTime - clock.ClientTime) / 2) - SystemTimeMilliseconds));
        if (++m_numSynchronizations < MaxSynchronizations)
        {
            SendClock();
            return;
        }
        TimeOffsetMs = (long)Math.Round(m_serverTimeOffsetCalculator.Value * 1000, 6);
        m_numSynchronizations = -1;
        Refuse("finished synchronising to", GameState != GameStateType.Synchronizing);
        GameState = GameStateType.Synchronized;
        m_connection.SendMessage(Synchronized.GetEncodingInstance());
    }
}
