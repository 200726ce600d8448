using System.Diagnostics;
using Corvane.App;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Server;
using Server.Accounts;
using Server.Game;
using Server.Races;
using Server.Rules;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The real game without a window, and the real server, each with a folder of its own.</summary>
internal sealed class OnlineGame : IDisposable
{
    private readonly string m_writableBefore = Paths.Writable;
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName;
    private GameHost m_host = null!;

    /// <summary>How many requests nobody answers.</summary>
    private int m_silent;

    private OnlineGame(GameServer server, string serverFolder) => (Server, ServerFolder) = (server, serverFolder);

    public GameServer Server { get; }

    /// <summary>Where the server keeps everything.</summary>
    public string ServerFolder { get; }

    /// <summary>Everything that the game wrote to its log.</summary>
    public List<string> Written { get; } = [];

    /// <summary>The pages that were opened since the last start.</summary>
    public List<string> Seen { get; } = [];

    public static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    /// <summary>A game that is not logged in yet.</summary>
    public static OnlineGame Start()
    {
        string accounts = Directory.CreateTempSubdirectory().FullName;
        var game = new OnlineGame(Task.Run(() => GameServer.Start(accounts, seed: 1)).GetAwaiter().GetResult(), accounts);

        // whenever a test runs, it is Monday morning in the third week of a season
        game.Server.Calendar = game.Server.Calendar with { Start = DateTimeOffset.FromUnixTimeMilliseconds(game.Server.Clock.Now).AddDays(-14 - (12 * 28)).AddHours(-10) };
        Paths.Writable = game.m_folder;
        QXDeviceAccount.SignIn(new GameCenterLocalPlayer("device", "Anna"));
        URLManager.GatekeeperURL = new Uri(game.Server.Url + "/gatekeeper");
        ConnectionManager.Patience = TimeSpan.FromSeconds(20);
        Log.ToConsole = false;
        Log.Written += game.Hear;
        game.Open();
        return game;
    }

    /// <summary>The same after its login.</summary>
    public static OnlineGame LogIn()
    {
        OnlineGame game = Start();
        Assert.True(game.Connect(), string.Join('\n', game.Written));
        return game;
    }

    /// <summary>Ends the game and starts it again, without the server.</summary>
    /// <param name="meanwhile">Happens while it does not run.</param>
    public void Restart(Action? meanwhile = null)
    {
        m_host.Dispose();
        meanwhile?.Invoke();
        Open();
    }

    /// <summary>Ends the game, and ends the next one after so many frames of its start.</summary>
    public void Interrupt(int frames)
    {
        m_host.Dispose();
        m_host = new GameHost();
        Game.Start();
        Frames(frames);
    }

    /// <summary>Goes online as the player would, agreeing to what is asked, and tells whether that worked.</summary>
    public bool Connect()
    {
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        return FinishLogin();
    }

    /// <summary>Waits until the player stands at home or cannot get in, agreeing to what is asked, and tells which.</summary>
    public bool FinishLogin()
    {
        Assert.True(RunUntil(() =>
        {
            Scenes.FindComponent<ConsentDialog>()?.Action_OnConfirmPressed();
            return OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error) || (AppFlow.Instance!.IsGameReady && !AppFlow.Offline && AccountManager.Instance is { IsPlaying: true } && !MenuSystem.Instance.IsTransitioning);
        }));
        return !AppFlow.Offline && !OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error);
    }

    /// <summary>Changes what the server keeps of the player while it answers nobody. The game has not heard of it yet.</summary>
    public void ChangeSilently(Action<StateServerApi.PlayerState> make, UpdateTypes type = UpdateTypes.AdminChange)
    {
        Account account = Server.Accounts.All.Single();
        account.Turn.Wait();
        try
        {
            var change = new StateChange(account);
            make(account.State);
            change.Finish(type, Server.Clock.Now, evenIfEmpty: false);
        }
        finally
        {
            account.Turn.Release();
        }
    }

    /// <summary>The same, and the game hears of it.</summary>
    public void Change(Action<StateServerApi.PlayerState> make)
    {
        ChangeSilently(make);

        // a question that was on its way already may have missed the change
        Assert.True(RunUntil(() => !RESTQueue.CallInProgress));
        PlayerStateManager.Instance!.DoGetNewUpdates();
        Assert.True(RunUntil(() => !RESTQueue.CallInProgress));
    }

    /// <summary>Has the server open a race against a team of computer drivers, and joins it.</summary>
    /// <param name="laps">How many it has.</param>
    /// <param name="longest">Milliseconds after which it ends, whoever still drives.</param>
    public Session JoinRace(int laps, int longest)
    {
        RaceHost races = Server.Races;
        RaceTeam own = races.MakeTeam(AccountManager.AccountId, "Anna", 3);
        var setup = new RaceSetup
        {
            Track = "dunmere_track_Easy_exported",
            Countdown = 300,
            Laps = laps,
            Longest = longest,
            Lap = default(Lap),                                             // racers come home as soon as a test says so
            Teams = [own, new RaceTeam(0, isComputer: true, Racers.Invent(Server.Game, Server.Chance, Server.Game.MakeOfflinePlayer(), 3, []))],
        };
        TrophyRules.Project(Server, setup);
        races.Open(setup);
        SessionManager.Instance!.StartSessionWithMatchMakingToken(setup.Id, own.Token, races.Url, Tiers.Tier0);
        Session session = SessionManager.CurrentSession!;
        Assert.True(RunUntil(() => session.GameState == Session.GameStateType.Loading), string.Join('\n', Written));
        return session;
    }

    /// <summary>Lets a race begin. The server takes neither finishes nor wishes before its own start, which is a moment later than the game's.</summary>
    public void BeginRace(Session session) =>
        Assert.True(RunUntil(() => session.IsRunning && session.FixedServerTimeMilliseconds > session.StartTimeMilliseconds + 1000), string.Join('\n', Written));

    /// <summary>Presses a key, perhaps twice as an impatient player does, and lets the game go on.</summary>
    public void Press(KeyCode key, int times = 1)
    {
        for (; times > 0; times--)
        {
            DeviceInput.Key(key, true);
            RunFrame();
            DeviceInput.Key(key, false);
            Frames(2);
        }
    }

    /// <summary>The game goes to the background, or comes back.</summary>
    public void Minimise(bool isAway)
    {
        m_host.Focus(!isAway);
        m_host.Pause(isAway);
    }

    public void Frames(int count)
    {
        for (; count > 0; count--)
        {
            RunFrame();
        }
    }

    /// <summary>Lets the game go on when requests fail, until its next login. Otherwise it ends with a page that says so.</summary>
    public static void BearFailures() => EngineObject.DestroyImmediate(ConnectionManager.Instance);

    /// <summary>
    /// Simulated time runs much faster than the server works, so it stands still while a request is answered: what a test sees does not depend on how busy the
    /// machine is. Who has kept silent for a second is waited for no more.
    /// </summary>
    private void RunFrame()
    {
        for (var patience = Stopwatch.StartNew(); HTTPRequestBehaviour.Underway > m_silent && patience.Elapsed < TimeSpan.FromSeconds(1);)
        {
            Thread.Sleep(0);
        }
        m_silent = HTTPRequestBehaviour.Underway;
        m_host.RunFrame(RaceRunner.Frame);
    }

    /// <summary>Runs frames, in which simulated time passes, until something is the case; false when it is not after a minute of real time.</summary>
    public bool RunUntil(Func<bool> condition)
    {
        // a race server that answers late, as the clock of a game that hurries sees it, counts as lost
        for (var patience = Stopwatch.StartNew(); patience.Elapsed < TimeSpan.FromMinutes(1); Thread.Sleep(SessionManager.CurrentSession is { IsLocalConnection: false } ? 5 : 1))
        {
            RunFrame();
            if (condition())
            {
                return true;
            }
        }
        return false;
    }

    public void Dispose()
    {
        m_host.Dispose();
        RESTClient.SetRESTMode(RESTClient.RESTMode.Offline);
        QXDeviceAccount.SignOut();
        URLManager.GatekeeperURL = null;
        ServerTime.ServerTimeResponse(new StateServerApi.ServerTimeResult { ServerTime = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() }, DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()); // this server's clock may be days ahead
        Log.Written -= Hear;
        // The game's own thread must not wait for itself.
        Task.Run(async () => await Server.DisposeAsync()).Wait();
        Paths.Writable = m_writableBefore;
    }

    private void Open()
    {
        m_host = new GameHost();
        DeviceInput.Connect(m_host, 1280, 720);
        Game.Load(saves: true);
        Seen.Clear();
        MenuSystem.Instance.OnGUIPageOpened += page => Seen.Add(page.SceneName);
    }

    private void Hear(LogLine line) => Written.Add(line.Text);
}
