using System.Collections;
using Corvane.Backend;
using Corvane.Platform.Metrics;
using NetworkBuffer = Protocol.NetworkBuffer;

namespace Corvane.Race.Net;

public sealed partial class Session
{
    /// <summary>Seconds that a lost connection is waited for, whether the race stands still meanwhile or not.</summary>
    private const float TimeoutSeconds = 10;

    /// <summary>In the last seconds of them the game tries again and again: the connection's own pauses grow, and the race server waits no longer than this game does.</summary>
    private const float LastSeconds = 2, LastPause = 0.5f;

    /// <summary>Milliseconds of silence after which the server counts as gone: a running race says something many times a second, but others may load for long.</summary>
    private const long SilenceWhileRacing = 8000;
    private const long SilenceBefore = 60000;

    /// <summary>So many milliseconds at most does a race take for each step on the way to its start, whatever its server says meanwhile.</summary>
    private const long LongestState = 120000;

    private Routine? m_timeoutRoutine;
    private bool m_hasGivenUp;
    private long m_lastHeard;
    private long m_stateEntered = RealTimer.UTCTimeMilliseconds;

    /// <summary>When this game last took part.</summary>
    private long m_lastUpdate = RealTimer.UTCTimeMilliseconds;

    /// <summary>The milliseconds by which the clock on the wall is ahead of this game's.</summary>
    private long m_wallAhead;

    /// <summary>Nothing was heard of the race since it fell silent.</summary>
    private bool m_isSilent;

    /// <summary>The line is open again, but the server has yet to say what the racers hold. What is fired before that would come back, and be fired twice.</summary>
    private bool m_isReturning;

    /// <summary>The connection is lost, for now or for good, and the server has not told how the race has ended.</summary>
    public bool IsCutOff => !RaceFinishConfirmed && (m_isReturning || m_connection.Status is ConnectionBase.ConnectionStatus.LostButReconnecting or ConnectionBase.ConnectionStatus.LostPermenantly);

    /// <summary>
    /// A server that only answers pings is as good as gone, and one that talks on and on without beginning the race is no better. Nor does a race wait for a game that
    /// stood still for as long as a broken connection may last: it would not know what it has missed. A server on the same machine has slept as long.
    /// </summary>
    private void WatchServer()
    {
        long away = m_utcTime - m_lastUpdate;
        m_lastUpdate = m_utcTime;
        if (IsRunning && away > TimeoutSeconds * 1000 && !IsLocalConnection && m_connection is not ConnectionWebSocket { IsToThisMachine: true })
        {
            m_connection.Leave($"this game stood still for {away / 1000} seconds");
        }
        else if (IsLocalConnection || GameState == GameStateType.Finished || m_connection.State != ConnectionBase.ConnectionStateType.Connected)
        {
            m_lastHeard = m_stateEntered = m_utcTime;
        }
        else if (!IsRunning && m_utcTime - m_stateEntered > LongestState)
        {
            m_connection.Leave("the race never begins");
        }
        else if (m_utcTime - m_lastHeard > (IsRunning ? SilenceWhileRacing : SilenceBefore))
        {
            if (IsRunning && m_isSilent)
            {
                m_connection.Leave("the race server lets the game return and says nothing");
            }
            else
            {
                m_connection.Drop("The race server has fallen silent");
            }
            m_isSilent = true;
        }
    }

    /// <summary>When the clock on the wall jumps ahead, somebody has set it, or the machine has slept. Only the server can tell whether the race has gone on meanwhile.</summary>
    private void WatchForSleep()
    {
        long ahead = ServerTime.Device.GetUtcNow().ToUnixTimeMilliseconds() - RealTimer.UTCTimeMilliseconds, jump = ahead - m_wallAhead;
        m_wallAhead = ahead;
        if (IsRunning && jump > TimeoutSeconds * 1000)
        {
            SendClock();
        }
    }

    private void LeaveIfSlept(long serverTime)
    {
        if (IsRunning && serverTime - ServerTimeMilliseconds is > (long)(TimeoutSeconds * 1000) and var missed)
        {
            m_connection.Leave($"this game has slept through {missed / 1000} seconds of the race");
        }
    }

    private void ListenToConnection()
    {
        m_connection.OnConnectionConnected += Connection_OnConnected;
        m_connection.OnConnectionReconnected += Connection_OnReconnected;
        m_connection.OnConnectionLost += Connection_OnLost;
        m_connection.OnConnectionFailed += Connection_OnFailed;
        m_connection.OnConnectionMessage += Connection_OnMessage;
        m_connection.OnConnectionClosed += Connection_OnClosed;
        m_connection.OnConnectionQualityChanged += status => QXEventDispatch.GenerateEvent(EventNames.ConnectionQualityChanged, status);
    }

    private void Connection_OnConnected()
    {
        m_lastHeard = m_utcTime;
        SendLogin();
        CurrentRunData.RunHasEnded = false;
        if (!IsLocalConnection)
        {
            ReportReached(true);
        }
    }

    /// <summary>The wait ends only once the server has answered.</summary>
    private void Connection_OnReconnected()
    {
        (m_lastHeard, m_isReturning) = (m_utcTime, true);
        if (GameState >= GameStateType.Starting)
        {
            MetricsCollector.Collect(new MetricsEvent.RaceReconnect(RaceId));
        }
        SendReconnect();
    }

    private bool Connection_OnLost(ConnectionBase.DisconnectionData data)
    {
        data.RaceState = (int)GameState;
        MetricsCollector.Collect(new MetricsEvent.RaceDisconnect(RaceId));
        if (!CanReconnect || !data.CanReconnect || m_hasGivenUp)
        {
            if (GameState != GameStateType.Finished)
            {
                QXOutput.Breadcrumb($"Could not connect to race server - will not reconnect: code {data.Code} in {GameState}");
                ReportReached(false);
            }
            QXEventDispatch.GenerateEvent(EventNames.OnDisconnectWithNoReconnectIntent);
            return false;
        }
        StartReconnectTimeout();
        return true;
    }

    private bool Connection_OnFailed(ConnectionBase.DisconnectionData data)
    {
        QXOutput.LogError($"Connection Failed: Code: {data.Code} Reason: {data.Reason}");
        bool reconnects = Connection_OnLost(data);
        StartReconnectTimeout();
        return reconnects;
    }

    private void Connection_OnMessage(byte[] data)
    {
        m_lastHeard = m_utcTime;
        try
        {
            var buffer = new NetworkBuffer(data);
            Dispatcher.Dispatch(buffer.readVarInt32(), ref buffer);
        }
        catch (Exception failure)
        {
            QXOutput.LogError(failure.Message);
        }
    }

    private void Connection_OnClosed()
    {
        QXOutput.Breadcrumb(GameState != GameStateType.Finished, "Race:ServerLost");
        CurrentRunData.RunHasEnded = true;
        QXEventDispatch.GenerateEvent(EventNames.OnSessionDisconnectRecieved);
    }

    private static void ReportReached(bool isReached) => QXCrashReport.Instance?.SetReached("race server", isReached);

    private void StartReconnectTimeout() =>
        m_timeoutRoutine ??= RoutineUtils.RunRoutine(GiveUpLater());

    private IEnumerator GiveUpLater()
    {
        yield return new WaitForRealSeconds(TimeoutSeconds - LastSeconds);
        for (float left = LastSeconds; left > 0; left -= LastPause)
        {
            m_connection.TryNow();
            yield return new WaitForRealSeconds(LastPause);
        }
        GiveUp();
    }

    /// <summary>The next attempt that fails is the last. On a line that is open again the server's answer is still on its way, and nothing would take back that it is lost.</summary>
    private void GiveUp()
    {
        m_hasGivenUp = true;
        if (m_connection.State != ConnectionBase.ConnectionStateType.Connected)
        {
            QXEventDispatch.GenerateEvent(EventNames.ConnectionQualityChanged, ConnectionBase.ConnectionStatus.LostPermenantly);
            m_connection.TryNow();
        }
    }

    private void StopReconnectTimeout()
    {
        m_hasGivenUp = false;
        RoutineUtils.StopUtilRoutine(ref m_timeoutRoutine);
    }
}
