using System.Collections.Concurrent;
using Corvane.Race.Net.Actions;
using Protocol;
using RaceServerAPI;
using Tarvo.Enums;

namespace Peers;

/// <summary>
/// A race of two players with two team-mates each: leads both games through its states and passes on what they report. Every game drives
/// its own team.
/// </summary>
/// <param name="track">The scene of the course.</param>
/// <param name="seconds">How long it runs; then it is over for everyone.</param>
/// <param name="rubbish">Whether every update also carries what makes no sense.</param>
public sealed class Race(string track, int seconds, bool rubbish)
{
    private const int TeamSize = 3;
    private const int Countdown = 1500;
    private const int UpdateInterval = 50;

    private static readonly Characters[] s_drivers = [Characters.Zephro, Characters.Flimmo, Characters.Gruntar, Characters.Kestra, Characters.Bulmo, Characters.Lirra];

    private static readonly ActionLayout s_collect = new("PowerupCollect");
    private static readonly ActionLayout s_fire = new("ProjectileFire");

    private readonly Link?[] m_players = new Link?[2];
    private readonly HashSet<Link> m_ready = [];
    private readonly PlayerSnapshot?[] m_snapshots = new PlayerSnapshot?[s_drivers.Length];
    private readonly List<PlayerAction> m_actions = [];
    private int m_lastNetworkID;
    private long m_nextUpdate = long.MaxValue;
    private long m_endTime = long.MaxValue;

    public bool IsRunning { get; private set; }

    public bool IsOver { get; private set; }

    /// <summary>What racers have reported beside their movement, by its kind.</summary>
    public ConcurrentDictionary<ActionType, int> Actions { get; } = new();

    /// <summary>How many times a game came back after its connection broke.</summary>
    public int Reconnections { get; private set; }

    public void Handle(Link link, int messageId, ref NetworkBuffer buffer, long now)
    {
        switch (messageId)
        {
            case Login.ID:
                m_players[PlayerOf(ref buffer)] = link;
                if (!m_players.Contains(null))
                {
                    Begin(now);
                }
                break;
            case Reconnect.ID:
                Reconnections++;
                m_players[PlayerOf(ref buffer)] = link;
                link.ToGame.Send(new FrameWriter(Reconnected.ID).ToArray(), now, isUpdate: false);
                break;
            case ClientClock.ID:
                buffer.readVarInt32();
                link.ToGame.Send(new FrameWriter(ServerClock.ID).Number(0, now).Number(1, buffer.readInt64()).ToArray(), now, isUpdate: false);
                break;
            case Loaded.ID:
                WhenAll(link, () => SendAll(new FrameWriter(GameStateSynchronizing.ID).Number(0, now), now));
                break;
            case Synchronized.ID:
                WhenAll(link, () => SendAll(new FrameWriter(GameStateStarting.ID).Number(0, now).Number(1, now + Countdown), now));
                break;
            case Started.ID:
                WhenAll(link, () => Run(now));
                break;
            case RunningClientUpdate.ID:
                Take(RunningClientUpdate.decode(ref buffer).Snapshots ?? []);
                break;
            case RunningClientAction.ID:
                foreach (PlayerAction action in RunningClientAction.decode(ref buffer).Actions!.OfType<PlayerAction>())
                {
                    Actions.AddOrUpdate(action.ActionType, 1, (_, count) => count + 1);
                    Answer(action);
                    m_actions.Add(action);
                }
                break;
        }
    }

    public void Update(long now)
    {
        if (now >= m_endTime)
        {
            m_endTime = m_nextUpdate = long.MaxValue;
            IEnumerable<byte[]> results = s_drivers.Select((_, i) => new FrameWriter().Number(0, i).Number(1, now).ToArray());
            SendAll(new FrameWriter(GameStateFinished.ID).Number(0, now).Records(1, results), now);
            IsOver = true;
        }
        if (now < m_nextUpdate)
        {
            return;
        }
        m_nextUpdate = now + UpdateInterval;
        for (int player = 0; player < m_players.Length; player++)
        {
            var update = new FrameWriter(RunningServerUpdate.ID);
            IEnumerable<PlayerSnapshot?> snapshots = m_snapshots.Where((snapshot, i) => snapshot is not null && i / TeamSize != player);
            IEnumerable<PlayerAction> actions = m_actions;
            if (rubbish)
            {
                snapshots = [.. snapshots, .. Enumerable.Range(0, 5).Select(_ => Rubbish.MakeSnapshot(now))];
                actions = [.. actions, .. Enumerable.Range(0, 5).Select(_ => Rubbish.MakeAction(now))];
            }
            update.Records(0, snapshots.Select(snapshot => snapshot!.encode()));
            if (actions.Any())
            {
                update.Records(1, [new PlayerActionInbox { Actions = [.. actions] }.encode()]);
            }
            m_players[player]!.ToGame.Send(update.ToArray(), now, isUpdate: m_actions.Count == 0);
        }
        m_actions.Clear();
    }

    /// <summary>Adds what only a server can say: what a box holds, and the number of a new weapon.</summary>
    private void Answer(PlayerAction action)
    {
        if (action.ActionType == ActionType.PowerupCollect)
        {
            action.IntParams = new int[s_collect.ResultInt.ArgumentCount];
            action.IntParams[s_collect.ResultInt.ArgPowerup] = (int)PowerupServerMapping.ProjectileHoming;
            action.IntParams[s_collect.ResultInt.ArgSpawnNumber] = 1;
        }
        else if (action.ActionType == ActionType.PowerupProjectileFire)
        {
            int[] arguments = action.IntParams!;
            Array.Resize(ref arguments, s_fire.ResultInt.ArgumentCount);
            arguments[s_fire.ResultInt.ArgNetworkID] = ++m_lastNetworkID;
            action.IntParams = arguments;
        }
    }

    /// <summary>A player's token is its number.</summary>
    private static int PlayerOf(ref NetworkBuffer buffer)
    {
        string token = "";
        for (int index = 0; index < 1;)
        {
            index = buffer.readVarInt32();
            token = buffer.readString();
        }
        return int.Parse(token);
    }

    private void Begin(long now)
    {
        for (int player = 0; player < m_players.Length; player++)
        {
            byte[] race = new FrameWriter().Text(0, track).Records(2, s_drivers.Select((_, i) => Describe(i, player)))
                .Number(3, (int)RaceType.Online).Number(4, 3).Number(5, (int)RaceMode.Team2P).ToArray();
            m_players[player]!.ToGame.Send(
                new FrameWriter(Connected.ID).Record(0, race).Numbers(1, [player * TeamSize]).Text(3, "race").ToArray(), now, isUpdate: false);
        }
        SendAll(new FrameWriter(GameStateLoading.ID).Number(0, now), now);
    }

    /// <summary>What a player is told about a racer: its own, one of its team, or one that another game drives.</summary>
    private static byte[] Describe(int index, int player) => new PlayerInformation
    {
        Online = true,
        IsParticipant = true,
        Name = $"Player {index / TeamSize}",
        Character = s_drivers[index],
        SetupType = index / TeamSize != player ? PlayerSetupType.NetworkControlled : index % TeamSize == 0 ? PlayerSetupType.HumanControlled : PlayerSetupType.AIControlled,
        TeamMemberStatus = index % TeamSize == 0 ? TeamMemberStatus.Dominant : TeamMemberStatus.Subservient,
        TeamId = index / TeamSize,
        IndexInTeam = index % TeamSize,
        PlayerLevel = 1,
    }.encode();

    private void WhenAll(Link link, Action action)
    {
        m_ready.Add(link);
        if (m_ready.Count == m_players.Length)
        {
            m_ready.Clear();
            action();
        }
    }

    private void Run(long now)
    {
        (IsRunning, m_nextUpdate, m_endTime) = (true, now, now + (seconds * 1000));
        SendAll(new FrameWriter(GameStateRunning.ID).Number(0, now).Number(1, m_endTime), now);
    }

    private void Take(PlayerSnapshot?[] snapshots)
    {
        foreach (PlayerSnapshot? snapshot in snapshots)
        {
            if (snapshot is not null && snapshot.Time > (m_snapshots[snapshot.PlayerIndex]?.Time ?? 0))
            {
                m_snapshots[snapshot.PlayerIndex] = snapshot;
            }
        }
    }

    private void SendAll(FrameWriter frame, long now)
    {
        byte[] message = frame.ToArray();
        foreach (Link? link in m_players)
        {
            link!.ToGame.Send(message, now, isUpdate: false);
        }
    }
}
