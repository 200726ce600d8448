using NetworkBuffer = Protocol.NetworkBuffer;

namespace Corvane.Race.Net;

public sealed partial class Session
{
    /// <summary>Seconds of game time that a lost connection is waited for.</summary>
    private const float TimeoutSeconds = 10;

    private Routine? m_timeoutRoutine;
    private bool m_hasGivenUp;

    private void ListenToConnection()
    {
        m_connection.OnConnectionConnected += Connection_OnConnected;
        m_connection.OnConnectionReconnected += _ => Connection_OnReconnected();
        m_connection.OnConnectionLost += Connection_OnLost;
        m_connection.OnConnectionFailed += Connection_OnFailed;
        m_connection.OnConnectionMessage += Connection_OnMessage;
        m_connection.OnConnectionClosed += Connection_OnClosed;
        m_connection.OnConnectionQualityChanged += status => QXEventDispatch.GenerateEvent("ConnectionQualityChanged", status);
    }

    private void Connection_OnConnected()
    {
        SendLogin();
        CurrentRunData.RunHasEnded = false;
    }

    private void Connection_OnReconnected()
    {
        StopReconnectTimeout();
        SendReconnect();
    }

    private bool Connection_OnLost(ConnectionBase.DisconnectionData data)
    {
        data.RaceState = (int)GameState;
        if (!CanReconnect || !data.CanReconnect || m_hasGivenUp)
        {
            QXEventDispatch.GenerateEvent("OnDisconnectWithNoReconnectIntent");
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
        CurrentRunData.RunHasEnded = true;
        QXEventDispatch.GenerateEvent("OnSessionDisconnectRecieved");
    }

    private void StartReconnectTimeout() =>
        m_timeoutRoutine ??= RoutineUtils.Delay(GiveUp, TimeoutSeconds);

    /// <summary>The next attempt that fails is the last.</summary>
    private void GiveUp()
    {
        m_hasGivenUp = true;
        QXEventDispatch.GenerateEvent("ConnectionQualityChanged", ConnectionBase.ConnectionStatus.LostPermenantly);
    }

    private void StopReconnectTimeout() => RoutineUtils.StopUtilRoutine(ref m_timeoutRoutine);
}
