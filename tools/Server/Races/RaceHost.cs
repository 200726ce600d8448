using System.Collections.Concurrent;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Http;
using Protocol;
using RaceServerAPI;
using Server.Accounts;
using Tarvo.Enums;

namespace Server.Races;

/// <summary>Runs all races of the server. It makes the way to the games and back as bad as it is told.</summary>
internal sealed class RaceHost : IAsyncDisposable
{
    public const string Path = "/race";

    /// <summary>The race clock has nothing to do with anyone's own.</summary>
    private const long ClockOffset = 7_000_000;

    /// <summary>Milliseconds from which on a round of work counts as a stall of this machine.</summary>
    private const int Stall = 30, MostStalls = 10_000;

    /// <summary>Milliseconds between two looks for work, and while there is none. Games hear something each fifty.</summary>
    private const int Breath = 5, Rest = 100;

    /// <summary>Messages of one game after which it is the turn of the others.</summary>
    private const int MostInARow = 50;

    /// <summary>Milliseconds in which a game has to say who it is.</summary>
    private const int PatienceForLogins = 10_000;

    /// <summary>Milliseconds for which a race that is over is remembered: a game looks for so long for a server that it has lost without a word.</summary>
    private const int MemoryOfRaces = 30_000;

    private readonly GameServer m_server;
    private readonly ConcurrentDictionary<Link, Race?> m_links = new();
    private readonly ConcurrentDictionary<string, Race> m_races = new();

    /// <summary>Races that are over, and since when. Whose line was broken then comes back to hear how it ended.</summary>
    private readonly Dictionary<string, (Race Race, long Since)> m_over = [];
    private readonly CancellationTokenSource m_end = new();
    private readonly long m_began;
    private readonly Room m_room;
    private readonly Func<Race, Task> m_reward;
    private readonly Task m_work;

    /// <param name="server">Whose races they are.</param>
    /// <param name="reward">Gives the players of a race what it brings them, before they hear that it is over.</param>
    public RaceHost(GameServer server, Func<Race, Task> reward)
    {
        (m_server, m_reward, m_room, m_began) = (server, reward, new Room(this), server.Clock.Awake);
        m_work = Task.Run(Work);
    }

    /// <summary>What the way to games that come from now on is like.</summary>
    public Weather Weather { get; set; } = new();

    /// <summary>Milliseconds after which a race of the lobby ends, whoever still drives.</summary>
    public int Longest { get; set; } = 600_000;

    /// <summary>When this machine was too slow for a race to mean much, by the race clock.</summary>
    public ConcurrentBag<long> Stalls { get; } = [];

    public string Url => m_server.Url.Replace("http", "ws") + Path;

    /// <summary>The race clock.</summary>
    public long Now => m_server.Clock.Awake - m_began + ClockOffset;

    /// <summary>Whether players without an account can meet here, for nothing but the race.</summary>
    public bool HasRoom { get; set; }

    /// <summary>Opens a race; its players can come, and leave whatever other race they are in.</summary>
    public Race Open(RaceSetup setup)
    {
        HashSet<long> players = [.. setup.Teams.Where(team => !team.IsComputer && team.AccountId != 0).Select(team => team.AccountId)];
        foreach (RaceTeam elsewhere in m_races.Values.SelectMany(race => race.Setup.Teams).Where(team => !team.IsComputer && players.Contains(team.AccountId)))
        {
            elsewhere.IsElsewhere = true;
        }
        return m_races[setup.Id] = new Race(setup, setup.Lap ?? m_server.Game.LapOf(setup.Track), MakeReferee, Weather.Rubbish, Now);

        // against the clock everybody drives with the same push at the start and for each lap
        Referee MakeReferee(IReadOnlyList<PlayerInformation> racers) => new(m_server.Game.Definitions, m_server.Chance, racers, setup.Modifiers, setup.Mode == RaceMode.TimeTrial1P ? PowerupServerMapping.BoostSpeed : 0);
    }

    /// <summary>A race that is not over yet.</summary>
    public Race? Find(string id) => m_races.GetValueOrDefault(id);

    /// <summary>Whether a player's game is in a race.</summary>
    public bool IsRacing(long accountId) => m_races.Values.Any(race => race.Setup.Teams.Any(team => team.AccountId == accountId && !team.IsGone));

    /// <summary>The team of a player, or of somebody who has no account.</summary>
    public RaceTeam MakeTeam(long accountId, string? name, int drivers, string? token = null)
    {
        Account? account = m_server.Accounts.Find(accountId);
        return new RaceTeam(accountId, isComputer: false, Racers.From(m_server.Game, account?.State ?? m_server.Game.MakeOfflinePlayer(), drivers, name))
        {
            Account = account,
            Token = token ?? AccountStore.MakeSecret(),
        };
    }

    /// <summary>Pulls every game's cable.</summary>
    public void DropAll()
    {
        foreach (Link link in m_links.Keys)
        {
            link.Abort();
        }
    }

    public async ValueTask DisposeAsync()
    {
        await m_end.CancelAsync();
        await m_work;
        await Task.WhenAll(m_races.Values.Select(race => race.Payment).OfType<Task>());
    }

    /// <summary>Serves one game's connection until it ends.</summary>
    public async Task Accept(HttpContext context)
    {
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync("chat");
        var link = new Link(socket, Weather, Now);
        m_links[link] = null;
        await link.Serve(() => Now, m_end.Token);
    }

    /// <summary>All races run here, one thing after the other.</summary>
    private async Task Work()
    {
        for (long last = Now; !m_end.IsCancellationRequested; last = Now)
        {
            foreach ((Link link, Race? race) in m_links)
            {
                Hear(link, race);
            }
            foreach (Race race in m_races.Values)
            {
                Advance(race);
            }
            foreach ((string id, (Race _, long since)) in m_over)
            {
                if (last - since > MemoryOfRaces)
                {
                    m_over.Remove(id);
                }
            }
            foreach (Link link in m_links.Keys)
            {
                link.Deliver(Now);
            }
            await Task.Delay(m_links.IsEmpty && m_races.IsEmpty ? Rest : Breath);
            if (Now - last > Stall && !m_links.IsEmpty && Stalls.Count < MostStalls)
            {
                Stalls.Add(Now);
            }
        }
    }

    /// <summary>Brings a race on. One that fails costs the others nothing.</summary>
    private void Advance(Race race)
    {
        try
        {
            race.Update(Now);
            if (race.HasEnded)
            {
                race.Payment ??= Task.Run(() => m_reward(race));            // files take their time, which the other races do not have
                if (race.Payment.IsCompleted)
                {
                    race.Announce(Now);
                }
            }
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"A race failed: {failure}");
            m_races.TryRemove(race.Setup.Id, out _);
        }
        if (race.IsOver)
        {
            m_races.TryRemove(race.Setup.Id, out _);
            m_over[race.Setup.Id] = (race, Now);
        }
    }

    /// <summary>Takes what has come from a game. What makes no sense ends its connection.</summary>
    private void Hear(Link link, Race? race)
    {
        try
        {
            for (int count = 0; count < MostInARow && link.Hear(Now) is { } message; count++)
            {
                if (link.Ending is not null)
                {
                    continue;
                }
                var buffer = new NetworkBuffer(message);
                int id = buffer.readVarInt32();
                if (id is Login.ID or Reconnect.ID)
                {
                    race = Admit(link, ref buffer, isReturning: id == Reconnect.ID);
                }
                else if (race is not null)
                {
                    race.Handle(link, id, ref buffer, Now);
                }
                else if (HasRoom)
                {
                    m_room.Handle(link, id, ref buffer, Now);
                }
            }
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"A message made no sense: {failure.Message}");
            link.Ending = CloseCode.DispatchFail;
        }
        if (link.IsGone)
        {
            m_links.TryRemove(link, out _);
            race?.Lose(link, Now);
        }
        else if (race is null && !m_room.Contains(link) && Now - link.Began > PatienceForLogins)
        {
            link.Ending = CloseCode.InitialConnectTimeout;
        }
    }

    private Race? Admit(Link link, ref NetworkBuffer buffer, bool isReturning)
    {
        // both messages have the same fields
        Login login = Login.decode(ref buffer);
        string id = login.RaceId ?? "";
        if ((m_races.GetValueOrDefault(id) ?? m_over.GetValueOrDefault(id).Race) is not { } race)
        {
            link.Ending = CloseCode.CannotJoin;
            return null;
        }
        race.Enter(link, login.Token, login.PlayerId, isReturning, Now);
        return m_links[link] = race;
    }
}
