using Corvane.Meta.Platform;
using Corvane.Meta.Roster;
using Corvane.Platform;
using Corvane.Race.Simulation;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

public sealed partial class Session
{
    /// <summary>So many milliseconds at most lie between an event of the race and the news of it.</summary>
    private const long MaxApart = 30000;

    /// <summary>More race actions than this in a second no eight racers ever do.</summary>
    private const int MostActionsASecond = 400;

    private readonly FloodGate m_receivedActions = new(MostActionsASecond);

    private readonly PlayerSnapshot[] m_playerSnapshotsPool = [.. Enumerable.Range(0, AppConstants.MaxPlayers).Select(_ => new PlayerSnapshot())];
    private readonly PlayerSnapshot?[] m_playerSnapshotsToSend = new PlayerSnapshot?[AppConstants.MaxPlayers];
    private readonly List<SessionPlayer> m_participants = [];
    private SessionPlayer[] m_players = [];

    /// <summary>All players by session index.</summary>
    public IReadOnlyList<SessionPlayer> Players => m_players;

    /// <summary>Those who race, in the order of their session indices.</summary>
    public IReadOnlyList<SessionPlayer> Participants => m_participants;

    /// <summary>The session index of the player on this device.</summary>
    public int PlayerIndex { get; private set; }

    public SessionPlayer? LocalPlayer => GetPlayer(PlayerIndex);

    /// <summary>Who leads the other team: of two leaders, the first over the line wins for its team. Null in races without teams.</summary>
    public SessionPlayer? RivalLeader => RaceMode == RaceMode.Team2P ? Array.Find(m_players, player => player.IsOpponentDominant) : null;

    public bool IsHost => PlayerIndex == 0;

    public int NumPlayers => m_players.Length;

    public int NumParticipants => m_participants.Count;

    public int NumOnlinePlayers => m_players.Count(player => player.Online);

    /// <summary>Under which the race's statistics count what happens in events.</summary>
    public string ScoringKey => $"{RaceType.GetString()}.{RaceMode.GetString()}";

    public bool IsLeagueRace => RaceMode == RaceMode.Team2P && RaceType == RaceType.Online;

    /// <summary>How old the last snapshot was, in milliseconds; the others say the same of all since the race began.</summary>
    public long CurrentPingTime { get; private set; }

    public long TotalPingTime { get; private set; }

    public long TotalPingCount { get; private set; }

    public long MinPingTime { get; private set; }

    public long MaxPingTime { get; private set; }

    /// <summary>The player at a session index, or null.</summary>
    public SessionPlayer? GetPlayer(int index) => index >= 0 && index < m_players.Length ? m_players[index] : null;

    /// <summary>Whether a session index belongs to a player for whom something holds.</summary>
    public bool Is(int index, Func<CharacterRoles, bool> test) => GetPlayer(index) is { } player && test(player.Role);

    /// <summary>The most trophies among the leaders of other teams.</summary>
    public int GetOpponentTrophyCount() => m_players.Where(player => player.IsOpponentDominant).Select(player => player.Trophies).DefaultIfEmpty().Max();

    /// <summary>How many other teams a computer driver leads.</summary>
    public int GetAIOpponentCount() => m_players.Count(player => player.Role == CharacterRoles.OpponentAIDominant);

    /// <summary>Whether rivals that are driven by the computer have to do without the parts that were chosen for their karts.</summary>
    public bool ShouldDisableOpponentAICarPartStats() =>
        ProcessManager.GetSystem<ClientSettingsManager>()!.GetSettingAsBool(ClientSettingsGroupTypes.Features, ClientSettingsTypes.DisableOpponentAICarPartStats)
        && (RaceMode == RaceMode.Solo4P || (RaceMode == RaceMode.Team2P && GetAIOpponentCount() == 1));

    /// <summary>Lets a callback hear of messages about a player.</summary>
    public void AddPlayerEventHandler<M>(int index, Action<M> callback) => PlayerAt(index).AddEventHandler(callback);

    /// <summary>Lets a callback hear of a player's race actions of one type.</summary>
    public void AddPlayerActionHandler(int index, ActionType type, Action<ActionMessage> callback) => PlayerAt(index).AddActionHandler(type, callback);

    /// <summary>A racer of this device has crossed the finish line for the last time.</summary>
    public void PlayerFinished(int sessionIndex, long finalTimeMilliseconds)
    {
        if (!RaceFinishConfirmed)                                           // after that it has its result
        {
            PlayerAt(sessionIndex).SetResult(-1, finalTimeMilliseconds);
        }
        SendFinished(finalTimeMilliseconds, sessionIndex, notifyLocal: true);
        if (sessionIndex == PlayerIndex)
        {
            CurrentRunData.StopCounting();
        }
    }

    /// <summary>Takes a racer's finish into the record of the race.</summary>
    public void ReceivePlayerFinished(int sessionIndex, long finishTime, bool finished)
    {
        if (finished && GetPlayer(sessionIndex) is { FinalPosition: < 0 } player)
        {
            player.SetResult(-1, finishTime);                               // also one of this device: what the server has noted is what all games show
        }
        CurrentRunData.AddNetworkPlayerFinishDataAndSort(GetPlayer(sessionIndex), finishTime, finished, sessionIndex == PlayerIndex);
        QXEventDispatch.GenerateEvent(EventNames.OnRacerFinishedRace, sessionIndex);
    }

    private SessionPlayer PlayerAt(int index) => GetPlayer(index) ?? throw new ArgumentOutOfRangeException(nameof(index), index, "The race has no such player");

    private void TakePlayers(RaceInformation race, int localIndex)
    {
        PlayerInformation?[] infos = race.Players!;
        if (infos.Length > AppConstants.MaxPlayers || localIndex < 0 || localIndex >= infos.Length || infos.Contains(null))
        {
            throw new InvalidDataException($"The race has {infos.Length} players, and this one is number {localIndex}");
        }
        PlayerIndex = localIndex;
        m_players = new SessionPlayer[infos.Length];
        var local = new SessionPlayer(this, localIndex, infos[localIndex]!);
        m_players[localIndex] = local;
        for (int i = 0; i < infos.Length; i++)
        {
            m_players[i] = i == localIndex ? local : new SessionPlayer(this, i, infos[i]!, infos.Take(i + 1).Count(info => string.IsNullOrEmpty(info!.Name)));
        }
        m_participants.Clear();
        m_participants.AddRange(m_players.Where(player => player.IsParticipant));
    }

    private void Dispatcher_OnClientConnected(ClientConnected message)
    {
        StopReconnectTimeout();
        foreach (int index in message.PlayerIndexes ?? [])
        {
            PlayerAt(index).CameOnline();
        }
    }

    /// <summary>The server has this device back: what it may have missed is said again.</summary>
    private void Dispatcher_OnReconnected()
    {
        StopReconnectTimeout();
        RepeatReadiness();
        foreach (SessionPlayer player in m_players)
        {
            if (player.IsFriendly)
            {
                player.CameOnline();
            }
            if (player is { IsLocal: true, FinishedRace: true })
            {
                SendFinished(player.FinalTime, player.Index, notifyLocal: false);
            }
        }
    }

    private void Dispatcher_OnRunningServerResynchronise(RunningServerResynchronise message)
    {
        m_isReturning = false;
        if (GameState is GameStateType.Starting or GameStateType.Running)
        {
            foreach (RunningPlayerResynchronise? entry in message.Players ?? [])
            {
                if (entry is not null && GetPlayer(entry.PlayerIndex) is { Online: true } player)
                {
                    player.SyncState(ActionMessage.PowerupOf((int)entry.Powerup), ActionMessage.ChargesOf(entry.SpawnNumber), ActionMessage.PowerupOf((int)entry.SecondaryPowerup));
                }
            }
        }
    }

    private void Dispatcher_OnRunningServerUpdate(RunningServerUpdate update)
    {
        (m_isSilent, m_isReturning) = (false, false);
        if (GameState is not (GameStateType.Starting or GameStateType.Running))
        {
            return;
        }
        foreach (PlayerSnapshot? snapshot in update.Snapshots ?? [])
        {
            if (snapshot is { Time: >= 1 } && snapshot.Time <= FixedServerTimeMilliseconds + MaxApart && GetPlayer(snapshot.PlayerIndex) is { } player)
            {
                MeasureAge(snapshot.Time);
                if (player.Online)
                {
                    player.UpdateCharacter(snapshot);
                }
            }
        }
        foreach (PlayerActionInbox? inbox in update.Inboxes ?? [])
        {
            foreach (PlayerAction? action in inbox?.Actions ?? [])
            {
                Perform(action);
            }
        }
        AnswerWithSnapshots();
    }

    /// <summary>One action that makes no sense must not cost the others, nor the answer.</summary>
    private void Perform(PlayerAction? action)
    {
        if (action is null || GetPlayer(action.PlayerIndex) is not { } player)
        {
            return;
        }
        if (!IsLocalConnection && !m_receivedActions.Admits(1))
        {
            m_connection.Leave("its racers do more than racers can");
            return;
        }
        try
        {
            long now = FixedServerTimeMilliseconds;
            action.ActionTime = action.ActionTime == 0 ? 0 : Math.Clamp(action.ActionTime, now - MaxApart, now + MaxApart);
            player.DispatchActionHandler(action, immediate: true);
        }
        catch (Exception failure)
        {
            QXOutput.LogException(failure, player, $"{action.ActionType}");
        }
    }

    private void AnswerWithSnapshots()
    {
        int count = 0;
        foreach (SessionPlayer player in m_players)
        {
            if (player.CanRequestSnapshot)
            {
                PlayerSnapshot snapshot = m_playerSnapshotsPool[player.Index];
                player.RequestSnapshot(snapshot);
                m_playerSnapshotsToSend[count++] = snapshot;
            }
        }
        Array.Clear(m_playerSnapshotsToSend, count, AppConstants.MaxPlayers - count);
        RunningClientUpdate answer = RunningClientUpdate.GetEncodingInstance();
        answer.Snapshots = count > 0 ? m_playerSnapshotsToSend : null;
        SendEventMessage(answer, notifyLocal: true, PlayerIndex);
    }

    private void MeasureAge(long time)
    {
        CurrentPingTime = Math.Max(0, FixedServerTimeMilliseconds - time);
        TotalPingTime += CurrentPingTime;
        TotalPingCount++;
        MinPingTime = Math.Min(MinPingTime, CurrentPingTime);
        MaxPingTime = Math.Max(MaxPingTime, CurrentPingTime);
    }

    private void ResetPingStatistics() => (CurrentPingTime, TotalPingTime, TotalPingCount, MinPingTime, MaxPingTime) = (0, 0, 0, long.MaxValue, long.MinValue);

    /// <summary>Whoever was still driving at the end is placed as it drove: by the server, so that all games show the same order, or here without one.</summary>
    private void ApplyResults(PlayerResult?[] results)
    {
        for (int i = 0; i < results.Length; i++)
        {
            PlayerResult result = results[i]!;
            SessionPlayer player = PlayerAt(i);
            bool isPlacedHere = IsLocalConnection && !CurrentRunData.HasFinishData(i);
            int position = isPlacedHere ? RaceCharactersManager.Instance.OrNull()?.GetParticipantPositionByIndex(i) ?? -1 : result.Position;
            player.SetResult(position, result.Time + (isPlacedHere || result.Dnf ? position : 0), result.Dnf);
        }
        SessionManager.Instance!.SetRunFinishedStats();
        CurrentRunData.SetPlayersWithFinalsedPositionData();
    }
}
