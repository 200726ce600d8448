using System.Net.WebSockets;
using Protocol;
using RaceServerAPI;

namespace Server.Tests;

/// <summary>A game in a race, as the race server sees it: it answers what it must, and its racers finish when the test says so.</summary>
internal sealed class Driver(GameServer server, Visitor player) : IDisposable
{
    private const int Silence = 2000;

    private readonly ClientWebSocket m_socket = new();
    private readonly Queue<Finished> m_finishes = [];
    private readonly List<int> m_racers = [];
    private readonly TaskCompletionSource m_left = new(), m_asked = new();

    /// <summary>A race in which something is wrong goes on for ten minutes, and no test needs one.</summary>
    private readonly CancellationTokenSource m_patience = new(TimeSpan.FromMinutes(2));
    private long m_startTime;
    private long m_reported;

    /// <summary>The race as it was laid before this game.</summary>
    public RaceInformation Race { get; private set; } = new();

    public int Index { get; private set; }

    public GameStateFinished? Result { get; private set; }

    /// <summary>It says that its racers are home without having moved them.</summary>
    public bool StandsStill { get; init; }

    /// <summary>Milliseconds by which its clock goes before the server's.</summary>
    public int ClockAhead { get; init; }

    /// <summary>It leaves when the player is through. Its other racers are a little slower.</summary>
    public bool Leaves { get; init; }

    /// <summary>The round that its page of time trials shows; 0 for whichever is present.</summary>
    public int BoardRound { get; init; }

    /// <summary>Done when it has left, or has nothing more to say.</summary>
    public Task Left => m_left.Task;

    /// <summary>Done when it has asked for a race: whoever asks first drives the rivals.</summary>
    public Task Asked => m_asked.Task;

    /// <summary>Nobody finishes here before this is done: time passes for all drivers at once.</summary>
    public Task Follows { get; init; } = Task.CompletedTask;

    /// <summary>Searches for a race until there is one, and drives it.</summary>
    /// <param name="mode">The kind of race.</param>
    /// <param name="seconds">In which each of the player's drivers finishes. The rivals whom this game drives come behind them.</param>
    /// <param name="statistics">What it reports at the end.</param>
    public async Task Drive(Tarvo.Enums.RaceMode mode, int[] seconds, params KeysValuePair[] statistics)
    {
        var search = new StateServerApi.StartRaceRequest { RaceMode = mode, LeaderboardUniqueId = BoardRound, Pings = [] };
        StateServerApi.StartRaceResult found;
        while (!(found = (await player.Ask("/RaceStart", search)).StartRaceResult!).Success)
        {
            m_asked.TrySetResult();
            search.MatchmakingToken = found.MatchmakingToken;
            await Task.Delay(50, TestContext.Current.CancellationToken);
        }
        m_asked.TrySetResult();
        await Drive(found, seconds, statistics);
    }

    /// <summary>Drives a race that was found.</summary>
    public async Task Drive(StateServerApi.StartRaceResult found, int[] seconds, params KeysValuePair[] statistics)
    {
        try
        {
            m_socket.Options.AddSubProtocol("chat");
            await m_socket.ConnectAsync(new Uri(found.Host!), TestContext.Current.CancellationToken);
            await Send(new Login { RaceId = found.Id, Token = found.Token, PlayerId = player.AccountId });
            while (await Receive() is { } message)
            {
                await React(message, seconds, statistics);
            }
        }
        finally
        {
            m_left.TrySetResult();                                          // who waits for it must not do so for ever
        }
    }

    public void Dispose()
    {
        m_socket.Dispose();
        m_patience.Dispose();
    }

    private async Task React(object message, int[] seconds, KeysValuePair[] statistics)
    {
        switch (message)
        {
            case Connected connected:
                (Race, Index) = (connected.RaceInformation!, connected.PlayerIndexes![0]);
                break;
            case GameStateLoading:
                await Send(new Loaded());
                break;
            case GameStateSynchronizing:
                await Send(new Synchronized());
                break;
            case GameStateStarting starting:
                m_startTime = m_reported = starting.StartingTime;
                PassTimeUntil(starting.StartingTime);
                await Send(new Started());
                break;
            case GameStateRunning:
                foreach (Finished finish in PlanFinishes(seconds, statistics).OrderBy(finish => finish.RaceTimeMS))
                {
                    m_finishes.Enqueue(finish);
                    m_racers.Add(finish.PlayerIndex);
                }
                await Send(new ClientClock());
                break;
            case ServerClock when Leaves && m_finishes.Count > 0 && m_finishes.Peek().PlayerIndex != Index:
                await Send(new Abandoned());
                m_finishes.Clear();
                m_left.SetResult();
                break;
            case ServerClock when m_finishes.TryDequeue(out Finished? next):
                await Follows;
                PassTimeUntil(next.RaceTimeMS);
                next.RaceTimeMS += ClockAhead;
                await Send(new RunningClientUpdate { Snapshots = [.. Report(next.RaceTimeMS)] });
                await Send(next);
                await Send(new ClientClock());
                break;
            case ServerClock:
                m_left.TrySetResult();
                break;
            case GameStateFinished finished:
                Result = finished;
                break;
        }
    }

    /// <summary>Sets the clock of all forward, unless another driver has.</summary>
    private void PassTimeUntil(long raceTime)
    {
        lock (server)
        {
            server.Clock.Advance(TimeSpan.FromMilliseconds(Math.Max(0, raceTime - server.Races.Now)));
        }
    }

    /// <summary>Where all racers were since the last report. Time passes in leaps here, and no game is silent for so long.</summary>
    private IEnumerable<PlayerSnapshot> Report(long now)
    {
        while (m_reported < now)
        {
            m_reported = Math.Min(now, m_reported + Silence);
            foreach (int racer in m_racers)
            {
                yield return new PlayerSnapshot { PlayerIndex = racer, Time = m_reported, Speed = StandsStill ? 0 : racer == Index ? 1000 : 980 };
            }
        }
    }

    private IEnumerable<Finished> PlanFinishes(int[] seconds, KeysValuePair[] statistics)
    {
        for (int i = 0; i < Race.Players!.Length; i++)
        {
            int place = i - Index;
            bool isOwn = place >= 0 && place < seconds.Length;
            if (Race.Players[i]!.SetupType != PlayerSetupType.NetworkControlled)
            {
                yield return new Finished { PlayerIndex = i, RaceTimeMS = m_startTime + (1000 * (isOwn ? seconds[place] : seconds.Max() + i + 1)), Stats = place == 0 ? statistics : null };
            }
        }
    }

    private Task Send(EncodableMessage message)
    {
        var frame = new byte[NetworkBuffer.varInt32Length(message.MessageId) + message.encodedLength()];
        var buffer = new NetworkBuffer(frame);
        buffer.writeInt32(message.MessageId);
        message.encode(ref buffer);
        return m_socket.SendAsync(frame, WebSocketMessageType.Binary, true, TestContext.Current.CancellationToken);
    }

    /// <summary>The next message, or null when the server has closed the connection.</summary>
    private async Task<object?> Receive()
    {
        var data = new byte[64 * 1024];
        WebSocketReceiveResult received = await m_socket.ReceiveAsync(data, m_patience.Token);
        if (received.MessageType == WebSocketMessageType.Close)
        {
            return null;
        }
        var buffer = new NetworkBuffer(data, 0, received.Count);
        object message = MessageClassFactory.createInstance(buffer.readInt32());
        ((DecodableMessage)message).decodeInto(ref buffer);
        return message;
    }
}
