using Protocol;
using RaceServerAPI;
using Tarvo.Enums;
using Dispatcher = Engine.Dispatcher;

namespace Corvane.Race.Net;

/// <summary>Stands in for the race server: answers the session's messages in the same process, at the end of the frame.</summary>
public sealed class ConnectionLocal(LocalSetupData setupData, RaceServerAPI.Dispatcher dispatcher) : ConnectionBase
{
    private const int CountdownMilliseconds = 8000;
    private const int Finished = 4001;

    /// <summary>So long the others may still drive once the player is through.</summary>
    private const float TimeoutSeconds = 5;

    private readonly long[] m_finishTimes = new long[setupData.CharactersTeamA.Count + setupData.CharactersTeamB.Count];
    private Routine? m_timeoutRoutine;
    private bool m_destroyed;

    private static long Now => SessionManager.CurrentSession?.FixedServerTimeMilliseconds ?? 0;

    public override void DoConnect()
    {
        dispatcher.TriggerOnConnected(new Connected { PlayerIndexes = [0], RaceInformation = MakeRaceInformation() });
        dispatcher.TriggerOnGameStateLoading(new GameStateLoading { Time = Now });
        Answer(HandleConnected);
    }

    public override void DoSendMessage(EncodableMessage message, Action? callback = null)
    {
        switch (message)
        {
            case Loaded:
                Answer(() => dispatcher.TriggerOnGameStateSynchronizing(new GameStateSynchronizing { Time = Now }));
                break;
            case ClientClock clock:
                long clientTime = clock.ClientTime;
                Answer(() => dispatcher.TriggerOnServerClock(new ServerClock { ClientTime = clientTime, ServerTime = Now }));
                break;
            case Synchronized:
                Answer(() => dispatcher.TriggerOnGameStateStarting(new GameStateStarting { Time = Now, StartingTime = Now + CountdownMilliseconds }));
                break;
            case RaceServerAPI.Finished finished:
                (int index, long time) = (finished.PlayerIndex, finished.RaceTimeMS);
                Answer(() => HandleFinished(index, time));
                break;
        }
        if (callback is not null)
        {
            Answer(callback);
        }
    }

    public override void DoClose(int code, string reason)
    {
        StopTimeout();
        Answer(() => HandleDisconnected(code, reason));
    }

    public override void Destroy()
    {
        m_destroyed = true;
        StopTimeout();
        base.Destroy();
    }

    private void Answer(Action reaction) => Dispatcher.AddTask(() =>
    {
        if (!m_destroyed)
        {
            reaction();
        }
    });

    private void StopTimeout() => RoutineUtils.StopUtilRoutine(ref m_timeoutRoutine);

    private RaceInformation MakeRaceInformation()
    {
        IEnumerable<PlayerInformation> teamA = setupData.CharactersTeamA.Select((character, i) => MakePlayer(character, 0, i));
        IEnumerable<PlayerInformation> teamB = setupData.CharactersTeamB.Select((character, i) => MakePlayer(character, 1, i));
        return new RaceInformation { Type = setupData.RaceType, Mode = setupData.RaceMode, Players = [.. teamA, .. teamB] };
    }

    private PlayerInformation MakePlayer(Characters character, int team, int indexInTeam) => new()
    {
        Id = character.GetString(),
        Character = character,
        SetupType = setupData.IncludeLocalPlayer && team == 0 && indexInTeam == 0 ? PlayerSetupType.HumanControlled : PlayerSetupType.AIControlled,
        TeamId = team,
        IndexInTeam = indexInTeam,
        TeamMemberStatus = indexInTeam == 0 ? TeamMemberStatus.Dominant : TeamMemberStatus.Subservient,
        Online = true,
        IsParticipant = true,
        PlayerLevel = 1,
    };

    private void HandleFinished(int index, long time)
    {
        if (m_finishTimes[index] > 0)
        {
            return;
        }
        if (m_timeoutRoutine is null && SessionManager.CurrentSession!.GetPlayer(index)!.IsFriendlyDominant)
        {
            m_timeoutRoutine = RoutineUtils.Delay(AllRacersComplete, TimeoutSeconds);
        }
        m_finishTimes[index] = time;
        SessionManager.CurrentSession!.ReceivePlayerFinished(index);
        if (Array.TrueForAll(m_finishTimes, finish => finish > 0))
        {
            AllRacersComplete();
        }
    }

    /// <summary>Ends the race. Whoever still drives is placed behind the others by the way left to go.</summary>
    private void AllRacersComplete()
    {
        StopTimeout();
        long now = Now;
        int[] unfinished = [.. Enumerable.Range(0, m_finishTimes.Length).Where(i => m_finishTimes[i] == 0)
            .OrderBy(i => Simulation.RaceCharactersManager.Instance?.GetParticipantPositionByIndex(i) ?? i)];
        for (int i = 0; i < unfinished.Length; i++)
        {
            m_finishTimes[unfinished[i]] = now + i;
        }
        int[] order = [.. Enumerable.Range(0, m_finishTimes.Length).OrderBy(i => m_finishTimes[i])];
        dispatcher.TriggerOnGameStateFinished(new GameStateFinished
        {
            Time = now,
            PlayerResults = [.. m_finishTimes.Select((time, i) => new PlayerResult { Time = time, Position = Array.IndexOf(order, i), Dnf = unfinished.Contains(i) })],
        });
        DoClose(Finished, "");
    }
}
