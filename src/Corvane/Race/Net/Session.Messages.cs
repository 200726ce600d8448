using Corvane.Backend;
using Protocol;
using RaceServerAPI;

namespace Corvane.Race.Net;

public sealed partial class Session
{
    private const long HeartBeatIntervalMs = 5000;

    private readonly PlayerAction?[] m_sentActions = new PlayerAction?[1];
    private long m_heartBeatLastSentMs;

    /// <summary>Tells the server that a racer of this device gave up.</summary>
    public void SendAbandoned(int playerIndex, bool notifyLocal)
    {
        Abandoned abandoned = Abandoned.GetEncodingInstance();
        abandoned.PlayerIndex = playerIndex;
        SendEventMessage(abandoned, notifyLocal, playerIndex);
        if (playerIndex == PlayerIndex)
        {
            ForgetReportedStats();
        }
        QXOutput.Breadcrumb($"Race:SendAbandoned playerIndex: {playerIndex}");
    }

    /// <summary>Sends one race action, in a frame of its own.</summary>
    public void SendActionMessage(PlayerAction action)
    {
        RunningClientAction message = RunningClientAction.GetEncodingInstance();
        m_sentActions[0] = action;
        message.Actions = m_sentActions;
        m_connection.SendMessage(message);
    }

    /// <summary>Sends a message and, when asked to, hands it at once to the sender's own listeners.</summary>
    public void SendEventMessage(EncodableMessage message, bool notifyLocal, int senderIndex, Action? callback = null)
    {
        m_connection.SendMessage(message, callback);
        if (notifyLocal)
        {
            PlayerAt(senderIndex).DispatchEventHandlerImmediate(message);
        }
    }

    private void SendLogin()
    {
        Login login = Login.GetEncodingInstance();
        (login.Token, login.RaceId, login.PlayerId) = (Token, RaceId, AccountManager.AccountId);
        m_connection.SendMessage(login);
    }

    private void SendReconnect()
    {
        Reconnect reconnect = Reconnect.GetEncodingInstance();
        (reconnect.Token, reconnect.RaceId, reconnect.PlayerId) = (Token, RaceId, AccountManager.AccountId);
        m_connection.SendMessage(reconnect);
    }

    private void SendLoaded()
    {
        LoadingProgress progress = LoadingProgress.GetEncodingInstance();
        (progress.PlayerIndex, progress.Progress) = (PlayerIndex, 100);
        SendEventMessage(progress, notifyLocal: true, PlayerIndex);
        foreach (SessionPlayer player in m_players)
        {
            if (player.IsFriendly)
            {
                player.SetLoadProgress(100);
            }
        }
        m_connection.SendMessage(Loaded.GetEncodingInstance());
        QXOutput.Breadcrumb("Race:SendLoaded");
    }

    /// <summary>Says once more how far this game is: all others wait for one whose news of it has got lost. By it the server also knows what this one has missed.</summary>
    private void RepeatReadiness()
    {
        switch (GameState)
        {
            case GameStateType.Loaded:
                SendLoaded();
                break;
            case GameStateType.Synchronizing:
                SendClock();
                break;
            case GameStateType.Synchronized:
                m_connection.SendMessage(Synchronized.GetEncodingInstance());
                break;
            case GameStateType.Running:
                m_connection.SendMessage(Started.GetEncodingInstance());
                break;
        }
    }

    /// <summary>Counts race time and lets the server know now and then how the run goes.</summary>
    private void UpdateRunningTime()
    {
        m_runningTime += Time.Delta;
        if (RunningTimeMilliseconds - m_heartBeatLastSentMs <= HeartBeatIntervalMs)
        {
            return;
        }
        m_heartBeatLastSentMs = RunningTimeMilliseconds;
        Heartbeat heartbeat = Heartbeat.GetEncodingInstance();
        (heartbeat.PlayerIndex, heartbeat.RaceTimeMS) = (PlayerIndex, RunningTimeMilliseconds);
        heartbeat.Stats = CurrentRunData.GetRunStatsAsAsKeysValuePairArray();
        m_connection.SendMessage(heartbeat);
        ForgetReportedStats();
    }

    private void SendFinished(long finishTime, int playerIndex, bool notifyLocal)
    {
        Finished finished = Finished.GetEncodingInstance();
        (finished.PlayerIndex, finished.RaceTimeMS) = (playerIndex, finishTime);
        finished.Stats = playerIndex == PlayerIndex ? CurrentRunData.GetRunStatsAsAsKeysValuePairArray() : null;
        SendEventMessage(finished, notifyLocal, playerIndex);
        if (playerIndex == PlayerIndex)
        {
            ForgetReportedStats();
        }
        QXOutput.Breadcrumb($"Race:SendFinished playerIndex: {playerIndex}");
    }

    /// <summary>What was counted goes into one report only. Nobody hears any while the line is broken: it waits for the one after.</summary>
    private void ForgetReportedStats()
    {
        if (m_connection.State == ConnectionBase.ConnectionStateType.Connected)
        {
            CurrentRunData.ResetStatValues();
        }
    }
}
