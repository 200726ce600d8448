using System.Buffers.Binary;
using Protocol;

namespace Corvane.Race.Net;

/// <summary>A session's way to its race server: keeps the connection's state, measures its quality, and reconnects when its owner wants it.</summary>
public abstract partial class ConnectionBase
{
    /// <summary>Close codes from here on are the race server's own.</summary>
    protected const int WebSocketErrorBase = 4000;

    private const int CodeFinished = (int)RaceServerAPI.CloseCode.Finished;
    private const int CodeRunningTimeout = (int)RaceServerAPI.CloseCode.RunningTimeout;
    private const int PingPayloadLength = 9;

    /// <summary>A race needs a few kilobytes at a time. A stalled game finds what came meanwhile all at once.</summary>
    private const int LongestMessage = 64 * 1024;
    private const int MostMessagesASecond = 1000;

    private readonly FloodGate m_messages = new(MostMessagesASecond);
    private readonly byte[] m_pingPayload = new byte[PingPayloadLength];
    private bool m_isReconnecting;
    private long m_nextReconnectTime;
    private int m_reconnectionAttempt;
    private long m_nextPingTime;
    private bool m_pingInFlight;
    private bool m_pingPending;
    private bool m_isPongOverdue;
    private long m_lastPingTime;
    private long m_lastPongTime;
    private long m_lastPingDuration;

    /// <summary>Comes when the first attempt to connect begins.</summary>
    public event Action? OnConnectionConnecting;

    /// <summary>Comes when an attempt to connect again begins.</summary>
    public event Action? OnConnectionReconnecting;

    /// <summary>Comes once the connection is open.</summary>
    public event Action? OnConnectionConnected;

    /// <summary>Comes once the connection is open again.</summary>
    public event Action? OnConnectionReconnected;

    /// <summary>Comes when an attempt failed; the answer says whether to try again.</summary>
    public event Func<DisconnectionData, bool>? OnConnectionFailed;

    /// <summary>Comes when an open connection was lost; the answer says whether to reconnect.</summary>
    public event Func<DisconnectionData, bool>? OnConnectionLost;

    /// <summary>Comes when an orderly end begins.</summary>
    public event Action? OnConnectionClosing;

    /// <summary>Comes when the connection is over for good.</summary>
    public event Action? OnConnectionClosed;

    /// <summary>Comes with every frame received.</summary>
    public event Action<byte[]>? OnConnectionMessage;

    public event Action<ConnectionStatus>? OnConnectionQualityChanged;

    public enum ConnectionStateType { Initial, Connecting, ReconnectWait, Connected, Destroying, Finished }

    public enum ConnectionStatus { Unstable, Poor, Good, LostButReconnecting, LostPermenantly }

    public ConnectionStateType State { get; private set; }

    public ConnectionStatus Status { get; private set; } = ConnectionStatus.Good;

    /// <summary>Whether rewards from a server follow a race over this connection.</summary>
    public abstract bool RequiresRaceRewardFlow { get; }

    protected ConnectionSettings Settings { get; } = new();

    public void Initialise()
    {
        (State, m_isReconnecting, m_nextReconnectTime, m_nextPingTime) = (ConnectionStateType.Initial, false, 0, 0);
        (m_pingInFlight, m_pingPending) = (false, false);
        DoInitialise();
    }

    public void Connect(bool isReconnecting)
    {
        (m_isReconnecting, State) = (isReconnecting, ConnectionStateType.Connecting);
        DoConnect();
        if (isReconnecting)
        {
            m_nextPingTime = 0;
            OnConnectionReconnecting?.Invoke();
        }
        else
        {
            OnConnectionConnecting?.Invoke();
        }
    }

    /// <summary>The connection's work in each frame: pings, the watch for lost ones, and attempts to reconnect.</summary>
    public void UpdateConnection()
    {
        long now = RealTimer.UTCTimeMilliseconds;
        if (State == ConnectionStateType.ReconnectWait && now >= m_nextReconnectTime)
        {
            m_nextReconnectTime = 0;
            m_reconnectionAttempt++;
            Connect(isReconnecting: true);
        }
        if (State != ConnectionStateType.Connected)
        {
            return;
        }
        if (m_nextPingTime != 0 && now >= m_nextPingTime)
        {
            m_nextPingTime = now + Settings.PingInterval;
            SendPing(appPause: false);
        }

        long silence = m_lastPongTime < m_lastPingTime ? now - m_lastPingTime : 0;
        if (silence > Settings.PingUnstableTime && Status <= ConnectionStatus.Good)
        {
            SetConnectionStatus(ConnectionStatus.Unstable);
        }

        // after a long frame the answer may lie in the queue, which is read by the next one
        bool wasOverdue = m_isPongOverdue;
        m_isPongOverdue = silence > Settings.PingDisconnectTime && Status <= ConnectionStatus.Good;
        if (m_isPongOverdue && wasOverdue)
        {
            DoForceDisconnect();
            HandleError(-2, "Client closing connection has ping hasn't returned.");
        }
    }

    /// <summary>Ends the pause before the next attempt to connect again, if there is one.</summary>
    public void TryNow() => m_nextReconnectTime = 0;

    /// <summary>Sends a message; the callback comes once it is handled. The message may be used again when this returns.</summary>
    public void SendMessage(EncodableMessage message, Action? callback = null) => DoSendMessage(message, callback);

    public void Close(int code, string reason) => DoClose(code, reason);

    /// <summary>Asks the server for a sign of life. One that is still on its way is waited for, unless the game is about to pause.</summary>
    public void SendPing(bool appPause)
    {
        if (m_pingInFlight && !appPause)
        {
            m_pingPending = true;
            return;
        }
        m_lastPingTime = RealTimer.UTCTimeMilliseconds;
        m_pingInFlight = true;
        BinaryPrimitives.WriteInt64LittleEndian(m_pingPayload, m_lastPingTime);
        m_pingPayload[^1] = (byte)(appPause ? 1 : 0);
        DoSendPing(m_pingPayload);
    }

    /// <summary>Breaks off an open connection that is of no use; its owner decides whether to try again.</summary>
    public void Drop(string reason)
    {
        if (State == ConnectionStateType.Connected)
        {
            DoForceDisconnect();
            HandleError(-3, reason);
        }
    }

    /// <summary>Breaks off with a peer that means harm, and does not come back.</summary>
    public void Leave(string reason)
    {
        if (State == ConnectionStateType.Connected)
        {
            QXOutput.LogError($"Left the server: {reason}");
            DoForceDisconnect();
            ProcessLoss(reconnect: false);
        }
    }

    /// <summary>Ends the connection, an open one in good order.</summary>
    public void Destroy(bool abnormal)
    {
        m_nextPingTime = 0;
        if (State == ConnectionStateType.Connected)
        {
            State = ConnectionStateType.Destroying;
            DoClose(abnormal ? 1006 : 1000, "Session being destroyed");
            OnConnectionClosing?.Invoke();
        }
        else if (State != ConnectionStateType.Finished)
        {
            State = ConnectionStateType.Finished;
            DoForceDisconnect();
            OnConnectionClosed?.Invoke();
        }
    }

    /// <summary>Takes all listeners off: from now on nothing of the connection reaches its owner.</summary>
    public void ReleaseListeners()
    {
        (OnConnectionConnecting, OnConnectionReconnecting, OnConnectionConnected, OnConnectionReconnected) = (null, null, null, null);
        (OnConnectionFailed, OnConnectionLost, OnConnectionClosing, OnConnectionClosed) = (null, null, null, null);
        (OnConnectionMessage, OnConnectionQualityChanged) = (null, null);
    }

    public void SetConnectionStatus(ConnectionStatus status)
    {
        if (Status != status)
        {
            Status = status;
            OnConnectionQualityChanged?.Invoke(status);
        }
    }

    public long CalculateNextReconnectionTime() =>
        RealTimer.UTCTimeMilliseconds + Settings.InitialReconnectionDelay + (m_reconnectionAttempt * Settings.PerAttemptReconnectionDelay);

    public DisconnectionData GenerateDisconnectionData(int code, string? reason, bool canReconnect) => new()
    {
        Code = code,
        Reason = reason,
        CanReconnect = canReconnect,
        ConnectionStatus = Status,
        LastPing = m_lastPingTime,
        LastPong = m_lastPongTime,
        LastPingDuration = m_lastPingDuration,
        NextScheduledPing = m_nextPingTime,
    };

    /// <summary>Prepares the transport.</summary>
    protected abstract void DoInitialise();

    /// <summary>Begins to open; ends in <see cref="HandleConnected"/> or <see cref="HandleError"/>.</summary>
    protected abstract void DoConnect();

    /// <summary>Sends a ping whose payload comes back through <see cref="HandlePong"/>.</summary>
    protected abstract void DoSendPing(byte[] payload);

    /// <summary>Begins an orderly end, which comes back as <see cref="HandleDisconnected"/>.</summary>
    protected abstract void DoClose(int code, string reason);

    protected abstract void DoSendMessage(EncodableMessage message, Action? callback);

    /// <summary>Drops the transport at once.</summary>
    protected abstract void DoForceDisconnect();

    /// <summary>The transport is open.</summary>
    protected void HandleConnected()
    {
        (m_reconnectionAttempt, m_lastPingTime) = (0, 0);
        if (State != ConnectionStateType.Connecting)
        {
            return;
        }
        State = ConnectionStateType.Connected;
        (m_pingInFlight, m_pingPending) = (false, false);
        m_nextPingTime = RealTimer.UTCTimeMilliseconds + Settings.PingInterval;
        if (m_isReconnecting)
        {
            OnConnectionReconnected?.Invoke();
            SetConnectionStatus(ConnectionStatus.Good);
        }
        else
        {
            OnConnectionConnected?.Invoke();
        }
    }

    protected void HandlePong(byte[] payload)
    {
        if (payload.Length != PingPayloadLength)
        {
            return;
        }
        m_lastPongTime = RealTimer.UTCTimeMilliseconds;
        m_lastPingDuration = m_lastPongTime - BinaryPrimitives.ReadInt64LittleEndian(payload);
        double oneWay = m_lastPingDuration * 0.0005;
        m_pingInFlight = false;
        if (Status <= ConnectionStatus.Good && (oneWay >= Settings.LowQualityPingTime || oneWay < Settings.HighQualityPingTime))
        {
            SetConnectionStatus(oneWay >= Settings.LowQualityPingTime ? ConnectionStatus.Poor : ConnectionStatus.Good);
        }
        if (m_pingPending)
        {
            m_pingPending = false;
            SendPing(appPause: false);
        }
    }

    protected void HandleMessage(byte[] data)
    {
        if (State != ConnectionStateType.Connected)
        {
            return;
        }
        if (data.Length > LongestMessage || !m_messages.Admits(1))
        {
            Leave($"it sends more than any race needs, now {data.Length} bytes");
            return;
        }
        OnConnectionMessage?.Invoke(data);
    }

    /// <summary>The transport failed. Whether to go on is the owner's decision.</summary>
    protected void HandleError(int code, string? reason)
    {
        // what was open once may be so again
        DisconnectionData data = GenerateDisconnectionData(code, reason, canReconnect: State == ConnectionStateType.Connected || m_isReconnecting);
        switch (State)
        {
            case ConnectionStateType.Destroying:
                ProcessLoss(reconnect: false);
                break;
            case ConnectionStateType.Connected:
                ProcessLoss(OnConnectionLost?.Invoke(data) == true);
                break;
            case ConnectionStateType.Connecting:
                ProcessLoss(OnConnectionFailed?.Invoke(data) == true);
                break;
        }
    }

    /// <summary>The transport has closed. The end of a race is no loss, and nobody is asked about it.</summary>
    protected void HandleDisconnected(int code, string? reason)
    {
        if (State == ConnectionStateType.Destroying)
        {
            ProcessLoss(reconnect: false);
        }
        else if (State == ConnectionStateType.Connected)
        {
            bool canReconnect = code is < WebSocketErrorBase or CodeRunningTimeout;
            ProcessLoss(code == CodeFinished || OnConnectionLost is null
                ? canReconnect
                : OnConnectionLost(GenerateDisconnectionData(code, reason, canReconnect)));
        }
    }

    private void ProcessLoss(bool reconnect)
    {
        m_nextPingTime = 0;
        if (reconnect)
        {
            State = ConnectionStateType.ReconnectWait;
            m_nextReconnectTime = CalculateNextReconnectionTime();
            SetConnectionStatus(ConnectionStatus.LostButReconnecting);
        }
        else
        {
            SetConnectionStatus(ConnectionStatus.LostPermenantly);
            State = ConnectionStateType.Finished;
            OnConnectionClosed?.Invoke();
        }
    }

    /// <summary>Tuning of a connection; times are milliseconds unless they say otherwise.</summary>
    protected sealed class ConnectionSettings
    {
        public long InitialReconnectionDelay { get; set; } = 1000;

        /// <summary>Added for every earlier attempt.</summary>
        public long PerAttemptReconnectionDelay { get; set; } = 1000;

        /// <summary>Seconds one way from which on the quality is poor.</summary>
        public double LowQualityPingTime { get; set; } = 0.2;

        /// <summary>Seconds one way below which the quality is good.</summary>
        public double HighQualityPingTime { get; set; } = 0.15;

        public long PingInterval { get; set; } = 4000;

        /// <summary>While a ping stays unanswered for longer, the connection is unstable: boxes give nothing then, and the player is to see why.</summary>
        public long PingUnstableTime { get; set; } = 1500;

        /// <summary>An unanswered ping that is older ends the connection.</summary>
        public long PingDisconnectTime { get; set; } = 10000;
    }
}
