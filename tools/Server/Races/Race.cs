using System.Collections.Concurrent;
using Protocol;
using RaceServerAPI;
using Server.Game;

namespace Server.Races;

/// <summary>
/// One race: leads all games through its states and passes on what they report. Every game drives its own team, and the first one also those
/// of computers and whoever belongs to no team. The other file holds who comes home when, and in which place.
/// </summary>
internal sealed partial class Race
{
    private const int UpdateInterval = 50;

    /// <summary>Milliseconds that the race waits for games that load, and for a game whose connection broke.</summary>
    private const int PatienceForLoading = 60_000, PatienceForTheLost = 10_000;

    /// <summary>Updates that a game may leave without an answer, twenty seconds of them. One that wakes up later cannot tell any more how many laps the others have driven.</summary>
    private const int MostUnanswered = 20_000 / UpdateInterval;

    /// <summary>Milliseconds by which a game's clock may go before this one.</summary>
    private const int MostAhead = 1000;

    /// <summary>Milliseconds after "Go!" in which the news has come of each game that has started.</summary>
    private const int LongestNews = 1000;

    private readonly PlayerInformation[] m_racers;
    private readonly List<PlayerAction> m_actions = [];
    private readonly HashSet<RaceTeam> m_ready = [];
    private readonly bool m_hasRubbish;
    private readonly long m_created;
    private Phase m_phase;
    private long m_phaseBegan;
    private EncodableMessage m_phaseNews = new GameStateFilling();
    private long m_nextUpdate;
    private long m_startTime;
    private long m_endTime = long.MaxValue;

    /// <param name="setup">Who races where.</param>
    /// <param name="lap">What has to be driven.</param>
    /// <param name="referee">Decides what only a server can.</param>
    /// <param name="hasRubbish">Whether every update also carries what makes no sense.</param>
    /// <param name="now">The race clock, in milliseconds, as always here.</param>
    public Race(RaceSetup setup, Lap lap, Func<IReadOnlyList<PlayerInformation>, Referee> referee, bool hasRubbish, long now)
    {
        (Setup, m_hasRubbish, m_created) = (setup, hasRubbish, now);
        m_racers = [.. setup.Teams.SelectMany(team => team.Racers), .. setup.Leader is { } leader ? [leader] : Array.Empty<PlayerInformation>()];
        for (int i = 0, first = 0; i < setup.Teams.Count; first += setup.Teams[i++].Racers.Length)
        {
            setup.Teams[i].First = first;
            foreach (PlayerInformation racer in setup.Teams[i].Racers)
            {
                racer.TeamId = i;
            }
        }
        (m_odometers, m_finishTimes) = ([.. m_racers.Select(_ => new Odometer(setup, lap))], new long[setup.Teams.Sum(team => team.Racers.Length)]);
        Referee = referee(m_racers);
    }

    private enum Phase { Filling, Loading, Synchronizing, Starting, Running, Ended, Over }

    public RaceSetup Setup { get; }

    /// <summary>Whether its players can still come for the first time.</summary>
    public bool IsOpen => m_phase == Phase.Filling;

    public bool IsRunning => m_phase == Phase.Running;

    /// <summary>Whether all is driven and the results wait to be announced. Nothing changes them any more.</summary>
    public bool HasEnded => m_phase == Phase.Ended;

    /// <summary>Gives the players what the race brings them; null before its end.</summary>
    public Task? Payment { get; set; }

    public bool IsOver => m_phase == Phase.Over;

    /// <summary>What racers have reported beside their movement, by its kind.</summary>
    public ConcurrentDictionary<ActionType, int> Actions { get; } = new();

    /// <summary>How many times a game came back after its connection broke.</summary>
    public int Reconnections { get; private set; }

    private Referee Referee { get; }

    /// <summary>
    /// Whether games hear who is away. While they load they would make no racers for those, and most come back. Behind the end of the race nothing is said any more: it
    /// would break connections on which that is still under way.
    /// </summary>
    private bool NamesAbsent => m_phase is >= Phase.Starting and < Phase.Over;

    private IEnumerable<RaceTeam> Connected => Setup.Teams.Where(team => team.IsPlaying && team.Link is not null);

    /// <summary>Takes a game in that shows the right token.</summary>
    public void Enter(Link link, string? token, long account, bool isReturning, long now)
    {
        if (Setup.Teams.FirstOrDefault(one => one.Admits(token, account)) is not { IsPlaying: true } team || team.Link == link || (isReturning ? m_phase == Phase.Filling : m_phase != Phase.Filling))
        {
            link.Ending = CloseCode.CannotJoin;
            return;
        }
        if (IsOver)
        {
            link.Send(new Reconnected(), now);                                  // the race has ended while its line was broken
            TellEnd(link, now);
            return;
        }
        (team.Link, team.KnowsPhase, team.LostSince, team.Unanswered, team.IsGone) = (link, false, 0, 0, false);
        if (isReturning)
        {
            Reconnections++;
            link.Send(new Reconnected(), now);
            TellWhoIsThere(team, now);
            link.Send(Referee.Holdings, now);
            if (IsRunning)
            {
                link.Send(new GameStateRunningUpdated { Time = now, EndingTime = m_endTime }, now);     // somebody may have come home meanwhile, after whom nobody drives on for long
            }
            if (Array.Exists(m_finishTimes, time => time != 0))
            {
                PlayerAction[] home = [.. m_finishTimes.Select(TellFinish).Where(finish => finish.Time != 0)];
                link.Send(new RunningServerUpdate { Snapshots = [], Inboxes = [new PlayerActionInbox { Actions = home }] }, now);
            }
            SendAll(new ClientConnected { PlayerIndexes = [.. Enumerable.Range(team.First, team.Racers.Length)] }, now, except: team);
        }
    }

    /// <summary>A game's connection is gone.</summary>
    public void Lose(Link link, long now)
    {
        if (Setup.Teams.FirstOrDefault(one => one.Link == link) is { } team)
        {
            (team.LostSince, team.Link) = (now, null);                          // rooms look at both from other threads
            if (NamesAbsent)
            {
                TellAbsence(team, now);
            }
        }
    }

    public void Handle(Link link, int messageId, ref NetworkBuffer buffer, long now)
    {
        if (Setup.Teams.FirstOrDefault(one => one.Link == link) is not { } team)
        {
            return;
        }
        team.Unanswered = 0;
        if (messageId == ClientClock.ID)
        {
            link.Send(new ServerClock { ServerTime = now, ClientTime = ClientClock.decode(ref buffer).ClientTime }, now);
            return;
        }
        if (m_phase >= Phase.Ended)
        {
            return;
        }
        switch (messageId)
        {
            case LoadingProgress.ID when team.PassedOn.Take(now):
                SendAll(LoadingProgress.decode(ref buffer), now, except: team);
                break;
            case Loaded.ID when m_phase == Phase.Loading:
            case Synchronized.ID when m_phase == Phase.Synchronizing:
            case Started.ID when m_phase == Phase.Starting:
                m_ready.Add(team);
                break;
            case Loaded.ID when m_phase == Phase.Synchronizing && !team.KnowsPhase:
            case Synchronized.ID when m_phase == Phase.Starting && !team.KnowsPhase:        // its line was broken when the others were told to go on
                TellPhase(team, now);
                break;
            case Heartbeat.ID when !HasReported(team):
                team.Statistics.Add(Heartbeat.decode(ref buffer).Stats, SecondsDriven(now));
                break;
            case Finished.ID when IsRunning:
                Finish(team, Finished.decode(ref buffer), now);
                break;
            case Abandoned.ID:
                Leave(team, now);
                break;
            case RunningClientUpdate.ID when m_startTime != 0:
                Take(team, RunningClientUpdate.decode(ref buffer).Snapshots ?? [], now);
                break;
            case RunningClientAction.ID when IsRunning || (m_phase == Phase.Starting && m_ready.Contains(team)):     // what a game wants at the start itself comes with the news that it has started
                Take(team, RunningClientAction.decode(ref buffer).Actions ?? [], now);
                break;
        }
    }

    public void Update(long now)
    {
        if (m_phase >= Phase.Ended)
        {
            return;
        }
        foreach (RaceTeam team in Setup.Teams.Where(team => !team.IsGone && (team.IsElsewhere || team.Unanswered > MostUnanswered || (team.LostSince > 0 && (IsThrough(team) || now - team.LostSince > PatienceForTheLost)))))
        {
            Leave(team, team.LostSince > 0 ? team.LostSince : now);
            team.Link?.Ending = CloseCode.CannotJoin;
        }
        switch (m_phase)
        {
            case Phase.Filling when Setup.Teams.All(team => !team.IsPlaying || team.Link is not null) || now - m_created > Setup.Patience:
                Begin(now);
                break;
            case Phase.Loading when AllReady(now, PatienceForLoading, CloseCode.LoadingTimeout):
                foreach (RaceTeam team in m_ready)
                {
                    team.Account?.LoadsTooLong = false;
                }
                Enter(Phase.Synchronizing, new GameStateSynchronizing { Time = now }, now);
                break;
            case Phase.Synchronizing when AllReady(now, PatienceForTheLost, CloseCode.SyncTimeout):
                m_startTime = now + Setup.Countdown;
                Enter(Phase.Starting, new GameStateStarting { Time = now, StartingTime = m_startTime }, now);
                foreach (RaceTeam absent in Setup.Teams.Where(team => !team.IsComputer && team.Link is null))
                {
                    TellAbsence(absent, now);
                }
                break;
            case Phase.Starting when AllReady(now, Setup.Countdown + PatienceForTheLost, CloseCode.StartTimeout):
                m_endTime = now + Setup.Longest;
                Enter(Phase.Running, new GameStateRunning { Time = now, EndingTime = m_endTime }, now);
                break;
            case Phase.Starting when now > m_startTime + LongestNews:               // the others race, even if somebody's line is broken just now
            case Phase.Running:
                Pass(now);
                break;
        }
        if (m_phase < Phase.Ended && !Setup.Teams.Any(team => team.IsPlaying && (team.Link is not null || !IsThrough(team))))
        {
            (m_phase, Results) = IsRunning ? (Phase.Ended, Judge(now)) : (Phase.Over, []);
        }
    }

    /// <summary>Tells the games how the race ended; the players have their rewards by then.</summary>
    public void Announce(long now)
    {
        foreach (RaceTeam team in Connected)
        {
            TellEnd(team.Link!, now);
        }
        m_phase = Phase.Over;
    }

    private void TellEnd(Link link, long now)
    {
        link.Send(new GameStateFinished { Time = now, PlayerResults = Results }, now);
        link.Ending = CloseCode.Finished;
    }

    /// <summary>Players who have not come are replaced, and the race is laid before the others.</summary>
    private void Begin(long now)
    {
        foreach (RaceTeam missing in Setup.Teams.Where(team => team.Link is null))
        {
            // a computer never leaves, not even in the place of somebody who came and went again
            (missing.IsComputer, missing.LostSince) = (true, 0);
        }
        foreach (RaceTeam team in Connected)
        {
            team.Link!.Send(new Connected
            {
                RaceId = Setup.Id,
                PlayerIndexes = [team.First],
                RaceInformation = new RaceInformation { Track = Setup.Track, Type = Setup.Type, Mode = Setup.Mode, Laps = Setup.Laps, GameplayModifiers = Setup.Modifiers, Players = [.. m_racers.Select((racer, index) => Describe(racer, index, team))] },
            }, now);
        }
        Enter(Phase.Loading, new GameStateLoading { Time = now }, now);
    }

    private void TellAbsence(RaceTeam team, long now)
    {
        foreach (int index in Enumerable.Range(team.First, team.Racers.Length))
        {
            SendAll(new ClientDisconnected { PlayerIndex = index }, now);
        }
    }

    /// <summary>Who comes back has not heard who else went and came meanwhile. Racers that seem to be without a game would drive on by themselves there to the end.</summary>
    private void TellWhoIsThere(RaceTeam returned, long now)
    {
        foreach (RaceTeam other in Setup.Teams.Where(other => other != returned && !other.IsComputer))
        {
            foreach (int index in Enumerable.Range(other.First, other.Racers.Length))
            {
                returned.Link!.Send(other.Link is null && NamesAbsent ? new ClientDisconnected { PlayerIndex = index } : new ClientConnected { PlayerIndexes = [index] }, now);
            }
        }
    }

    /// <summary>A racer as it is to the game of one team.</summary>
    private PlayerInformation Describe(PlayerInformation racer, int index, RaceTeam receiver)
    {
        var description = PlayerInformation.decode(racer.encode());
        description.SetupType = index == receiver.First ? PlayerSetupType.HumanControlled : Drives(receiver, index) ? PlayerSetupType.AIControlled : PlayerSetupType.NetworkControlled;
        return description;
    }

    /// <summary>Whether a racer belongs to what a team's game simulates.</summary>
    private bool Drives(RaceTeam team, int index) =>
        team.Contains(index) || (team == Setup.Teams.First(one => !one.IsComputer) && Setup.Teams.FirstOrDefault(one => one.Contains(index)) is null or { IsComputer: true });

    private void Enter(Phase phase, EncodableMessage message, long now)
    {
        (m_phase, m_phaseBegan, m_phaseNews) = (phase, now, message);
        m_ready.Clear();
        foreach (RaceTeam team in Connected)
        {
            TellPhase(team, now);
        }
    }

    private void TellPhase(RaceTeam team, long now)
    {
        team.KnowsPhase = true;
        team.Link!.Send(m_phaseNews, now);
    }

    /// <summary>Whether every game has done its part. One that takes too long is left out.</summary>
    private bool AllReady(long now, int patience, CloseCode reason)
    {
        if (now - m_phaseBegan > patience)
        {
            foreach (RaceTeam slow in Setup.Teams.Where(team => team.IsPlaying && !m_ready.Contains(team)))
            {
                slow.HasLeft = true;
                slow.Link?.Ending = reason;
                slow.Account?.LoadsTooLong = m_phase == Phase.Loading;
            }
        }
        return Setup.Teams.Any(team => team.IsPlaying) && Setup.Teams.Where(team => team.IsPlaying).All(m_ready.Contains);
    }

    private void Leave(RaceTeam team, long when) => (team.IsGone, team.HasLeft, team.LeftAfter) = (true, !IsThrough(team), m_startTime == 0 ? 0 : Math.Max(0, when - m_startTime));

    private double SecondsDriven(long now) => m_startTime == 0 ? 0 : Math.Max(0, now - m_startTime) / 1000.0;

    private void Take(RaceTeam team, PlayerSnapshot?[] snapshots, long now)
    {
        foreach (PlayerSnapshot snapshot in snapshots.OfType<PlayerSnapshot>().Where(snapshot => IsOf(team, snapshot.PlayerIndex)))
        {
            snapshot.Time = Math.Min(snapshot.Time, now + MostAhead);           // a game whose clock is wrong has driven all the same
            m_odometers[snapshot.PlayerIndex].Take(snapshot, m_startTime);
        }
    }

    private void Take(RaceTeam team, PlayerAction?[] actions, long now)
    {
        foreach (PlayerAction action in actions.OfType<PlayerAction>().Where(action => IsOf(team, action.PlayerIndex)))
        {
            if (Referee.IsTooLong(action))
            {
                if (!team.Mistakes.Take(now))
                {
                    throw new InvalidDataException($"{action.ActionType} says too much");
                }
            }
            else if (team.PassedOn.Take(now) && Referee.Judge(action, now))
            {
                Actions.AddOrUpdate(action.ActionType, 1, (_, count) => count + 1);
                m_actions.Add(action);
            }
        }
    }

    /// <summary>Whether there is a racer with an index, and a team's game may speak for it.</summary>
    private bool IsOf(RaceTeam team, int index) => index >= 0 && index < m_racers.Length && Drives(team, index);

    /// <summary>Passes on what has come in, and ends the race in time.</summary>
    private void Pass(long now)
    {
        if (now >= m_nextUpdate)
        {
            m_nextUpdate = now + UpdateInterval;
            foreach (int index in m_early.Keys.ToArray())
            {
                Expect(index, now);
            }
            CarryOn(now);
            foreach (RaceTeam team in Connected)
            {
                team.Unanswered++;
                PlayerSnapshot?[] snapshots = [.. m_odometers.Select(racer => racer.Last).Where((snapshot, index) => snapshot is not null && !Drives(team, index)), .. m_hasRubbish ? Rubbish.MakeSnapshots(now) : []];
                PlayerAction[] actions = [.. m_actions, .. m_hasRubbish ? Rubbish.MakeActions(now) : []];
                team.Link!.Send(new RunningServerUpdate { Snapshots = snapshots, Inboxes = actions.Length > 0 ? [new PlayerActionInbox { Actions = actions }] : null }, now, isUpdate: m_actions.Count == 0);
            }
            m_actions.Clear();
        }
        // nobody waits for racers whose player has given up
        if (IsRunning && (now >= m_endTime || Setup.Teams.All(team => team.HasLeft || m_finishTimes.AsSpan(team.First, team.Racers.Length).IndexOf(0) < 0)))
        {
            (m_phase, Results) = (Phase.Ended, Judge(now));
        }
    }

    private void SendAll(EncodableMessage message, long now, RaceTeam? except = null)
    {
        foreach (RaceTeam team in Connected.Where(team => team != except))
        {
            team.Link!.Send(message, now);
        }
    }
}
