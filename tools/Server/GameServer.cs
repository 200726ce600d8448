using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;
using Server.Accounts;
using Server.Boards;
using Server.Faults;
using Server.Game;
using Server.Races;
using Server.Rules;

namespace Server;

/// <summary>The state server and race server. It answers the programs of its own machine, and others only if it was opened to them.</summary>
public sealed class GameServer : IAsyncDisposable
{
    /// <summary>The port on which a game at home looks for it.</summary>
    public const int UsualPort = 7390;

    internal const string Environment = "home";
    internal const string LoginPath = "/accounts/login";
    private const int LargestRequest = 64 * 1024;

    private static readonly TimeSpan s_betweenSaves = TimeSpan.FromSeconds(5);

    private readonly WebApplication m_application;
    private readonly CancellationTokenSource m_end = new();
    private readonly Task m_saving;

    /// <summary>Comes with the path of each call, on any thread.</summary>
    public event Action<string>? Called;

    private GameServer(string folder, int? seed, int port, bool isOpen, string? word)
    {
        (IsOpen, Word, Gate) = (isOpen, word, new Gate(isOpen));
        Accounts = new AccountStore(folder);
        (Chance, ChanceOfLooks) = (new Chance(seed), new Chance(seed));
        LinkCodes = new LinkCodes(Clock);
        Calendar = EventCalendarRules.GoOn(Game.Online.Calendar, Game, Accounts.All);
        InventedDrivers = new InventedDrivers(Game);
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.ConfigureKestrel(options =>
        {
            if (isOpen)
            {
                options.ListenAnyIP(port, address => address.Use(serve => connection => Gate.Count(connection, serve)));
            }
            else
            {
                options.Listen(IPAddress.Loopback, port);
            }
            options.Limits.MaxRequestBodySize = LargestRequest;
        });
        m_application = builder.Build();
        m_application.Use(serve => context => Gate.Check(context, serve));
        m_application.UseWebSockets();
        m_application.Map(RaceHost.Path, races => races.Run(context => Races!.Accept(context)));
        var side = new SideDoor(folder);
        Accounts.Deleting += side.Forget;
        m_application.Use(serve => async context =>
        {
            if (!await side.Answer(context))
            {
                await serve(context);
            }
        });
        m_application.Run(new FrontDoor(this).Answer);
        Races = new RaceHost(this, race => RaceRules.Reward(this, race));
        Matchmaker = new Matchmaker(this);
        Lobbies = new Lobbies(this);
        m_saving = SaveLate();
    }

    /// <summary>The address for games of this machine.</summary>
    public string Url => $"http://127.0.0.1:{new Uri(m_application.Urls.Single()).Port}";

    /// <summary>Whether games of other machines may play here, too.</summary>
    public bool IsOpen { get; }

    /// <summary>By which games know this server from others; null for none.</summary>
    internal string? Word { get; }

    /// <summary>Comes when the machine wants the program to end.</summary>
    public CancellationToken Stopping => m_application.Lifetime.ApplicationStopping;

    /// <summary>Done when somebody has ended the server.</summary>
    public Task Stopped => m_application.WaitForShutdownAsync();

    /// <summary>What is to go wrong.</summary>
    public FaultList Faults { get; } = new();

    public GameClock Clock { get; } = new();

    /// <summary>When live events run, and since when there are seasons.</summary>
    public EventCalendar Calendar { get; set; }

    /// <summary>When a game asked for something the last time.</summary>
    internal DateTime LastCall { get; set; } = DateTime.UtcNow;

    internal Gate Gate { get; }

    internal AccountStore Accounts { get; }

    internal RaceHost Races { get; }

    internal Matchmaker Matchmaker { get; }

    internal Lobbies Lobbies { get; }

    internal Chance Chance { get; }

    /// <summary>Draws what is only looked at, so that a seed gives the same races and boxes however much there is of that.</summary>
    internal Chance ChanceOfLooks { get; }

    /// <summary>Everything that decides who is who comes one after the other, so that nobody is made twice.</summary>
    internal SemaphoreSlim LoginTurn { get; } = new(1);

    internal GameData Game { get; } = GameData.Load();

    internal LinkCodes LinkCodes { get; }

    /// <summary>Who stands on the boards beside the players.</summary>
    internal InventedDrivers InventedDrivers { get; }

    /// <summary>Starts a server that keeps its accounts in a folder.</summary>
    /// <param name="folder">Made if it is not there.</param>
    /// <param name="seed">With one, luck decides the same each time.</param>
    /// <param name="port">0 for any free one.</param>
    /// <param name="isOpen">Whether it answers other machines, too.</param>
    /// <param name="word">By which games know it from others.</param>
    /// <exception cref="IOException">Somebody else has the port.</exception>
    public static async Task<GameServer> Start(string folder, int? seed = null, int port = 0, bool isOpen = false, string? word = null)
    {
        var server = new GameServer(folder, seed, port, isOpen, word);
        try
        {
            await server.m_application.StartAsync();
        }
        catch
        {
            await server.DisposeAsync();
            throw;
        }
        return server;
    }

    /// <summary>The same at the first of several ports that nobody else has; null when all are taken.</summary>
    public static async Task<GameServer?> StartAtFirstFree(IEnumerable<int> ports, string folder, bool isOpen, string? word)
    {
        foreach (int port in ports)
        {
            try
            {
                return await Start(folder, port: port, isOpen: isOpen, word: word);
            }
            catch (IOException failure) when (failure.InnerException is AddressInUseException)
            {
                // the next one may be free
            }
        }
        return null;
    }

    public async ValueTask DisposeAsync()
    {
        await Races.DisposeAsync();
        await m_application.DisposeAsync();
        await m_end.CancelAsync();
        await m_saving;
    }

    /// <summary>Writes accounts that the disk had no room for, as soon as it has, and a last time at the end.</summary>
    private async Task SaveLate()
    {
        while (!m_end.IsCancellationRequested)
        {
            await Task.Delay(s_betweenSaves, m_end.Token).ContinueWith(_ => { }, TaskScheduler.Default);
            await Accounts.SaveLate();
        }
    }

    internal void Tell(string path) => Called?.Invoke(path);
}
