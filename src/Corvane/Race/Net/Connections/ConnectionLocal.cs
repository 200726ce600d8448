using Corvane.Data.Racing;
using Corvane.Localisation;
using Corvane.Meta.Profile;
using Corvane.Race.Simulation;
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

    private Routine? m_timeoutRoutine;
    private int m_lastNetworkID;

    public override bool RequiresRaceRewardFlow => false;

    public LocalSetupData SetupData => setupData;

    private static Session? Session => SessionManager.CurrentSession;

    private static long Now => Session?.FixedServerTimeMilliseconds ?? 0;

    /// <summary>Hands out so many numbers in a row for things that appear in the race, and gives the first one.</summary>
    public int TakeNetworkIDs(int count)
    {
        int first = m_lastNetworkID + 1;
        m_lastNetworkID += Math.Max(1, count);
        return first;
    }

    protected override void DoInitialise() => Settings.PingDisconnectTime = 10000;

    protected override void DoConnect()
    {
        dispatcher.TriggerOnConnected(MakeConnected());
        dispatcher.TriggerOnGameStateLoading(new GameStateLoading { Time = Now });
        Dispatcher.AddTask(HandleConnected);
    }

    protected override void DoSendPing(byte[] payload) => Dispatcher.AddTask(() => HandlePong(payload));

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
        if (ReactionTo(message) is not { } reaction)
        {
            callback?.Invoke();
            return;
        }
        Dispatcher.AddTask(() =>
        {
            if (State is ConnectionStateType.Connected or ConnectionStateType.Connecting)
            {
                reaction();
            }
            callback?.Invoke();
        });
    }

    /// <summary>What the server does about a message, or null.</summary>
    private Action? ReactionTo(EncodableMessage message)
    {
        switch (message)
        {
            case Loaded:
                return () => dispatcher.TriggerOnGameStateSynchronizing(new GameStateSynchronizing { Time = Now });
            case ClientClock clock:
                long clientTime = clock.ClientTime;
                return () => dispatcher.TriggerOnServerClock(new ServerClock { ClientTime = clientTime, ServerTime = Now });
            case Synchronized:
                return () => dispatcher.TriggerOnGameStateStarting(new GameStateStarting { Time = Now, StartingTime = Now + CountdownMilliseconds });
            case Finished finished:
                (int index, long time) = (finished.PlayerIndex, finished.RaceTimeMS);
                return () => HandleFinished(index, time);
            case RunningClientAction actions:
                PlayerAction[] copies = [.. actions.Actions!.Select(action => Copy(action!))];
                return () => HandleClientAction(copies);
            default:
                return null;
        }
    }

    private static PlayerAction Copy(PlayerAction action) => new()
    {
        Time = action.Time,
        PlayerIndex = action.PlayerIndex,
        ActionType = action.ActionType,
        ActionTime = action.ActionTime,
        IntParams = (int[]?)action.IntParams?.Clone(),
        FloatParams = (float[]?)action.FloatParams?.Clone(),
        BoolParams = (bool[]?)action.BoolParams?.Clone(),
    };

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
            RaceId = "",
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

    private void HandleClientAction(PlayerAction[] actions)
    {
        foreach (PlayerAction action in actions)
        {
            action.ActionTime = Now;
            Session!.GetPlayer(action.PlayerIndex)!.AnswerLocally(action, this);
        }
        dispatcher.TriggerOnRunningServerUpdate(new RunningServerUpdate { Inboxes = [new PlayerActionInbox { Actions = actions }] });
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

    /// <summary>Ends the race. Whoever still drives gets the time at which it would have come home.</summary>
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
            long? arrival = m_finishTimes[i] > 0 ? m_finishTimes[i] : ArrivalOf(i, now, session);
            m_finishTimes[i] = arrival ?? now;
            results[i] = new PlayerResult { Time = m_finishTimes[i], Dnf = arrival is null };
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

    /// <summary>When a racer reaches the end at the pace that it has had so far; null for one that has not come anywhere.</summary>
    private static long? ArrivalOf(int index, long now, Session session) =>
        RaceWorldInformation.Instance.OrNull() is { } track && track.GetCharacterCurrentDistance(index) is > 1 and var driven
            ? now + (long)(session.RunningTimeMilliseconds * track.GetCharacterDistanceFromEnd(index) / driven)
            : null;
}
