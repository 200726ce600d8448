using Protocol;
using RaceServerAPI;
using Server.Game;
using Server.Races;
using Server.Rules;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>A race without connections to which all have come: its games say what a test lets them say, and time passes only here.</summary>
internal sealed class RaceByHand
{
    /// <summary>In place of a player's account, behind all of those: a team that a computer leads.</summary>
    public const long Computer = -1;

    private const int Step = 50;

    private readonly Link[] m_games;
    private readonly Lap m_lap;

    /// <param name="server">Whose rules hold.</param>
    /// <param name="players">Their accounts, 0 for a stranger. One alone races against a computer's team.</param>
    public RaceByHand(GameServer server, params long[] players)
    {
        players = players is [long alone] ? [alone, Computer] : players;
        RaceTeam[] teams = [.. players.Select(player => player == Computer
            ? new RaceTeam(0, isComputer: true, Racers.Invent(server.Game, server.Chance, server.Game.MakeOfflinePlayer(), 3, []))
            : server.Races.MakeTeam(player, null, 3))];
        var setup = new RaceSetup { Track = server.Game.Definitions.Tracks![0]!.SceneName!, Teams = teams };
        TrophyRules.Project(server, setup);
        m_lap = server.Game.LapOf(setup.Track);
        Race = new Race(setup, m_lap, racers => new Referee(server.Game.Definitions, server.Chance, racers, setup.Modifiers), hasRubbish: false, Now);
        m_games = [.. players.Where(player => player != Computer).Select(_ => new Link(null!, new Weather(), Now))];
        for (int i = 0; i < m_games.Length; i++)
        {
            Race.Enter(m_games[i], teams[i].Token, players[i], isReturning: false, Now);
        }
    }

    public Race Race { get; }

    /// <summary>The race clock.</summary>
    public long Now { get; private set; } = 1_000_000;

    /// <summary>All games load, and wait until "Go!". Some lose their connection before it.</summary>
    public void Start(params int[] lost)
    {
        Race.Update(Now);
        SayAll(new Loaded());
        SayAll(new Synchronized());
        Array.ForEach(lost, Lose);
        Pass(Race.Setup.Countdown / 1000.0);
        SayAll(new Started());
    }

    public void Pass(double seconds)
    {
        for (long end = Now + (long)(1000 * seconds); Now < end;)
        {
            Now = Math.Min(end, Now + Step);
            Race.Update(Now);
        }
    }

    public void Say(int player, EncodableMessage message)
    {
        var buffer = new NetworkBuffer(message.encode());
        Race.Handle(m_games[player], message.MessageId, ref buffer, Now);
    }

    /// <summary>All racers of a game drive for so many seconds, and it tells so once in each.</summary>
    public void Drive(int player, int seconds, int metresASecond = 60)
    {
        for (; seconds > 0; seconds--)
        {
            Pass(1);
            Report(player, metresASecond);
        }
    }

    /// <summary>A game tells how fast its racers are.</summary>
    public void Report(int player, int metresASecond) =>
        Say(player, new RunningClientUpdate { Snapshots = [.. Enumerable.Range(0, Race.Setup.Teams.Sum(team => team.Racers.Length)).Select(racer => new PlayerSnapshot { PlayerIndex = racer, Time = Now, Speed = 10 * metresASecond })] });

    /// <summary>A game tells how many metres of the last lap each racer still has before it.</summary>
    public void Place(int player, params int[] metresLeft)
    {
        int[] pieces = m_lap.Pieces!;
        Say(player, new RunningClientUpdate
        {
            Snapshots = [.. metresLeft.Select((left, racer) =>
            {
                int piece = Array.FindLastIndex(pieces, start => start >= left);
                return new PlayerSnapshot { PlayerIndex = racer, Time = Now, SegmentIndex = piece, SegmentOffset = 16 * (pieces[piece] - left) };
            })],
        });
    }

    /// <summary>A game says that a racer came home so many seconds ago.</summary>
    /// <param name="player">Whose game.</param>
    /// <param name="racer">Who.</param>
    /// <param name="secondsAgo">When.</param>
    /// <param name="statistics">What the game reports of the race with it.</param>
    public void Finish(int player, int racer, int secondsAgo = 0, KeysValuePair[]? statistics = null)
    {
        Say(player, new Finished { PlayerIndex = racer, RaceTimeMS = Now - (1000 * secondsAgo), Stats = statistics });
        Pass(0.1);
    }

    /// <summary>A game says what a racer does.</summary>
    public void Act(int player, int racer, ActionType action, params int[] arguments) =>
        Say(player, new RunningClientAction { Actions = [new PlayerAction { PlayerIndex = racer, ActionType = action, IntParams = arguments }] });

    public void Lose(int player) => Race.Lose(m_games[player], Now);

    /// <summary>A game says that its connection was broken.</summary>
    public void Return(int player) => Race.Enter(m_games[player], Race.Setup.Teams[player].Token, Race.Setup.Teams[player].AccountId, isReturning: true, Now);

    /// <summary>How many messages a game has got since this was asked before, or how many of one kind.</summary>
    public int CountHeard(int player, int messageId = 0)
    {
        int count = 0;
        while (m_games[player].ToGame.Receive(Now) is { } message)
        {
            count += messageId == 0 || new NetworkBuffer(message).readVarInt32() == messageId ? 1 : 0;
        }
        return count;
    }

    private void SayAll(EncodableMessage message)
    {
        for (int i = 0; i < m_games.Length; i++)
        {
            Say(i, message);
        }
        Race.Update(Now);
    }
}
