using Corvane.Data.Racing;
using Corvane.Localisation;
using Corvane.Meta.Profile;
using Protocol;
using RaceServerAPI;
using Tarvo.Enums;
using Dispatcher = Engine.Dispatcher;

namespace Corvane.Race.Net;

/// <summary>
/// Stands in for the race server: answers the session's messages in the same process, at the end of the frame. What it keeps of a message,
/// it copies, since the sender uses the message again.
/// </summary>
public sealed class ConnectionLocal(LocalSetupData setupData, RaceServerAPI.Dispatcher dispatcher) : ConnectionBase
{
    /// <summary>Half of it belongs to the looks at the course and the teams.</summary>
    private const int CountdownMilliseconds = 8000;

    /// <summary>So long the others may still drive once the player is through.</summary>
    private const float TimeoutSecs = 5;

    /// <summary>The race clock at each racer's finish, 0 until then.</summary>
    private readonly long[] m_finishTimes = new long[setupData.CharactersTeamA.Count + setupData.CharactersTeamB.Count];

    /// <summary>What racers have done in this frame.</summary>
    private readonly Queue<PlayerAction> m_actions = new();
    private readonly ActionCopies m_copies = new();
    private readonly PlayerAction?[] m_answeredActions = new PlayerAction?[1];
    private RunningServerUpdate? m_answer;
    private DispatcherTask? m_answerAction;
    private DispatcherTask? m_answerPing;
    private byte[] m_ping = [];

    private Routine? m_timeoutRoutine;
    private int m_lastNetworkID;

    public override bool RequiresRaceRewardFlow => false;

    public LocalSetupData SetupData => setupData;

    private static Session? Session => SessionManager.CurrentSession;

    private bool IsOpen => State is ConnectionStateType.Connected or ConnectionStateType.Connecting;

    private static long Now => Session?.FixedServerTimeMilliseconds ?? 0;

    /// <summary>Hands out so many numbers in a row for things that appear in the race, and gives the first one.</summary>
    public int TakeNetworkIDs(int count)
    {
        int first = m_lastNetworkID + 1;
        m_lastNetworkID += Math.Max(1, count);
        return first;
    }

    /// <summary>A long frame is no poor connection: there is none of which the player could be told.</summary>
    protected override void DoInitialise() => (Settings.PingDisconnectTime, Settings.PingUnstableTime, Settings.LowQualityPingTime) = (10000, long.MaxValue, double.PositiveInfinity);

    protected override void DoConnect()
    {
        dispatcher.TriggerOnConnected(MakeConnected());
        dispatcher.TriggerOnGameStateLoading(new GameStateLoading { Time = Now });
        Dispatcher.AddTask(HandleConnected);
    }

    protected override void DoSendPing(byte[] payload)
    {
        m_ping = payload;
        Dispatcher.AddTask(m_answerPing ??= () => HandlePong(m_ping));
    }

    protected override void DoClose(int code, string reason)
    {
        RoutineUtils.StopUtilRoutine(ref m_timeoutRoutine);
        Dispatcher.AddTask(() => HandleDisconnected(code, reason));
    }

    protected override void DoForceDisconnect()
    {
        RoutineUtils.StopUtilRoutine(ref m_timeoutRoutine);
        Dispatcher.AddTask(() => HandleDisconnected(0, "Force disconnect"));
    }

    protected override void DoSendMessage(EncodableMessage message, Action? callback)
    {
        if (message is RunningClientAction { Actions: { } actions })
        {
            foreach (PlayerAction? action in actions)
            {
                m_actions.Enqueue(m_copies.Take(action!));
                Dispatcher.AddTask(m_answerAction ??= AnswerAction);
            }
            callback?.Invoke();
        }
        else if (ReactionTo(message) is { } reaction)
        {
            ReactLater(reaction, callback);
        }
        else
        {
            callback?.Invoke();
        }
    }

    private void ReactLater(Action reaction, Action? callback) => Dispatcher.AddTask(() =>
    {
        if (IsOpen)
        {
            reaction();
        }
        callback?.Invoke();
    });

    /// <summary>What the server does about a message that is no action of a racer, or null.</summary>
    private Action? ReactionTo(EncodableMessage message)
    {
        switch (message)
        {
            case Loaded:
                return () => dispatcher.TriggerOnGameStateSynchronizing(new GameStateSynchronizing { Time = Now });
            case ClientClock clock:
                return AnswerClock(clock.ClientTime);
            case Synchronized:
                return () => dispatcher.TriggerOnGameStateStarting(new GameStateStarting { Time = Now, StartingTime = Now + CountdownMilliseconds });
            case Finished finished:
                return AnswerFinish(finished.PlayerIndex, finished.RaceTimeMS);
            default:
                return null;
        }
    }

    private Action AnswerClock(long clientTime) => () => dispatcher.TriggerOnServerClock(new ServerClock { ClientTime = clientTime, ServerTime = Now });

    private Action AnswerFinish(int index, long time) => () => HandleFinished(index, time);

    private Connected MakeConnected()
    {
        int perTeam = setupData.CharactersTeamA.Count, count = m_finishTimes.Length;
        var players = new PlayerInformation[count];
        var indexes = new int[count];
        for (int i = 0; i < count; i++)
        {
            PlayerInformation player = MakePlayer(i / perTeam, i % perTeam);
            int slot = player.IndexInTeam + (perTeam * player.TeamId);
            (players[slot], indexes[slot]) = (player, i);
        }
        if (setupData.GameplayModifiers.Contains(GameplayModifier.SlipstreamMayhem) && GameplayModifierDefinition.Get(GameplayModifier.SlipstreamMayhem)?.Character is { } leader)
        {
            players = [.. players, MakeLeader(leader)];
            indexes = [.. indexes, count];
        }
        return new Connected
        {
            RaceId = Guid.NewGuid().ToString(),
            ServerInfo = "",
            PlayerIndexes = indexes,
            RaceInformation = new RaceInformation { Host = "", Type = setupData.RaceType, Mode = setupData.RaceMode, GameplayModifiers = setupData.GameplayModifiers, Players = players },
        };
    }

    private PlayerInformation MakePlayer(int team, int indexInTeam)
    {
        LocalSetupData.CharacterData racer = (team == 0 ? setupData.CharactersTeamA : setupData.CharactersTeamB)[indexInTeam];
        int overridden = setupData.PlayerOverriddenTeamID;
        return new PlayerInformation
        {
            Id = racer.Character.GetString(),
            Name = racer.NameID == 0 ? null : StringTable.GetString(racer.NameID),
            Character = racer.Character,
            SetupType = setupData.IncludeLocalPlayer && team == 0 && indexInTeam == 0 ? PlayerSetupType.HumanControlled : PlayerSetupType.AIControlled,
            TeamId = team == 0 ? overridden : team == overridden ? 0 : team,
            IndexInTeam = indexInTeam,
            TeamMemberStatus = indexInTeam == 0 ? TeamMemberStatus.Dominant : TeamMemberStatus.Subservient,
            Online = true,
            IsParticipant = true,
            PlayerLevel = setupData.PlayerLevel,
            SpeedLevel = racer.SpeedLevel,
            PowerLevel = racer.PowerLevel,
            TechniqueLevel = racer.TechniqueLevel,
            CarParts = racer.CarParts,
            ProfileLoadout = racer.ProfileLoadout ?? PlayerProfileManager.DefaultProfileLoadout,
            CharacterRank = racer.CharacterRank,
            PlayerPowerups = team == 0 ? setupData.TeamAPowerups : setupData.TeamBPowerups,
        };
    }

    /// <summary>A driver whom all others follow, and who is in no team's way to the finish.</summary>
    private static PlayerInformation MakeLeader(Characters character) => new()
    {
        Id = character.GetString(),
        Character = character,
        SetupType = PlayerSetupType.AIControlled,
        Team = Team.TeamSlipstreamMayhem,
        TeamMemberStatus = TeamMemberStatus.Neutral,
        Online = true,
        PlayerLevel = 1,
    };

    /// <summary>Answers the first action that waits, with the same message each time.</summary>
    private void AnswerAction()
    {
        PlayerAction action = m_actions.Dequeue();
        if (IsOpen)
        {
            action.ActionTime = Now;
            Session!.GetPlayer(action.PlayerIndex)!.AnswerLocally(action, this);
            m_answeredActions[0] = action;
            dispatcher.TriggerOnRunningServerUpdate(m_answer ??= new RunningServerUpdate { Inboxes = [new PlayerActionInbox { Actions = m_answeredActions }] });
        }
        m_copies.Return(action);
    }

    private void HandleFinished(int index, long time)
    {
        if (index >= m_finishTimes.Length || m_finishTimes[index] > 0)
        {
            return;
        }
        if (m_timeoutRoutine is null && Session!.GetPlayer(index)!.IsFriendlyDominant)
        {
            m_timeoutRoutine = RoutineUtils.Delay(AllRacersComplete, TimeoutSecs);
        }
        m_finishTimes[index] = time;
        Session!.ReceivePlayerFinished(index, time, finished: true);
        if (Array.TrueForAll(m_finishTimes, finish => finish > 0))
        {
            AllRacersComplete();
        }
    }

    /// <summary>Ends the race. Whoever still drives comes home now.</summary>
    private void AllRacersComplete()
    {
        RoutineUtils.StopUtilRoutine(ref m_timeoutRoutine);
        if (Session is not { } session)
        {
            DoClose((int)CloseCode.Failure, "");
            return;
        }
        long now = Now;
        var results = new PlayerResult[m_finishTimes.Length];
        for (int i = 0; i < results.Length; i++)
        {
            m_finishTimes[i] = m_finishTimes[i] > 0 ? m_finishTimes[i] : now;
            results[i] = new PlayerResult { Time = m_finishTimes[i] };
        }
        int place = 0;
        foreach (PlayerResult result in results.OrderBy(result => result.Time))
        {
            result.Position = place++;
        }
        session.CurrentRunData.SetTrophyGain(0);
        dispatcher.TriggerOnGameStateFinished(new GameStateFinished { Time = now, PlayerResults = results });
        DoClose((int)CloseCode.Finished, "");
    }
}
