using Corvane.App;
using Corvane.Backend;
using Corvane.Platform;
using Corvane.Race.Net;
using Engine;
using Server;
using StateServerApi;

/// <summary>A game without a window and its server, both on one clock that runs as fast as the machine can.</summary>
internal sealed class PlayedWorld : IDisposable
{
    public const double Frame = 1 / 60.0;

    /// <summary>The real time that a frame takes at least, so that messages between game and server are not late by many frames.</summary>
    private static readonly TimeSpan s_shortestFrame = TimeSpan.FromMilliseconds(1.5);

    /// <summary>So often a frame waits until the server has answered: on a busy machine the game would be minutes ahead of it.</summary>
    private const int FramesBetweenAnswers = 10;

    /// <summary>Seconds after which a race server that says nothing is waited for: it talks twenty times a second.</summary>
    private const double Silence = 0.5;

    private readonly HttpClient m_visitor = new();
    private readonly GameHost m_host = new();
    private readonly GameServer m_server;
    private readonly System.Diagnostics.Stopwatch m_frameClock = new();
    private Session? m_race;

    /// <summary>Milliseconds from the server's clock to the one on which the race has begun.</summary>
    private long m_clockDifference;
    private double m_lastHeard;

    public PlayedWorld(int seed)
    {
        m_server = Task.Run(() => GameServer.Start(PassingFolder.Make(), seed)).GetAwaiter().GetResult();
        m_server.Stopping.Register(static () => Environment.Exit(130));      // it takes Ctrl+C from this program
        m_server.Clock.Stop();
        Rng.Shared.Seed(seed);
        Paths.Writable = PassingFolder.Make();
        QXDeviceAccount.SignIn(new GameCenterLocalPlayer("device", "Mika"));
        URLManager.GatekeeperURL = new Uri(m_server.Url + "/gatekeeper");
        DeviceInput.Connect(m_host, 1280, 720);
        Game.Start();
    }

    public void Run(double seconds) => RunUntil(() => false, seconds);

    /// <summary>Runs until something is the case; false when it is not after so many seconds of the game.</summary>
    public bool RunUntil(Func<bool> condition, double seconds)
    {
        for (double end = Time.UnscaledNow + seconds; Time.UnscaledNow < end;)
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
        m_visitor.Dispose();
        Task.Run(async () => await m_server.DisposeAsync()).Wait();
    }

    private void RunFrame()
    {
        m_frameClock.Restart();
        m_server.Clock.Advance(TimeSpan.FromSeconds(Frame));
        double now = Time.UnscaledNow + Frame;
        if (SessionManager.CurrentSession is { IsLocalConnection: false } race)
        {
            SetClock(race, now);
        }
        if (Time.FrameNumber % 30 == 0)
        {
            ServerTime.ServerTimeResponse(new ServerTimeResult { ServerTime = m_server.Clock.Now }, DateTimeOffset.UtcNow.ToUnixTimeMilliseconds());
        }
        m_host.RunFrame(Frame);
        if (Time.FrameNumber % FramesBetweenAnswers == 0)
        {
            Task.Run(() => m_visitor.GetByteArrayAsync(new Uri(m_server.Url + "/system/serverTime"))).Wait();
        }
        if (m_race is { IsRunning: true, Connection.State: ConnectionBase.ConnectionStateType.Connected } && now - m_lastHeard > Silence)
        {
            Thread.Sleep(TimeSpan.FromSeconds(Frame));
        }
        while (m_frameClock.Elapsed < s_shortestFrame)
        {
            Thread.SpinWait(50);
        }
    }

    /// <summary>A race goes by the time of this world. One that saw the real time first would take the difference for a silent server.</summary>
    private void SetClock(Session race, double now)
    {
        if (race != m_race)
        {
            (m_race, m_clockDifference, m_lastHeard) = (race, race.UtcTime - m_server.Clock.Now, now);
            race.Connection.OnConnectionMessage += _ => m_lastHeard = Time.UnscaledNow;
        }
        (race.UtcTime, race.UnscaledTime, race.FixedUnscaledTime) = (m_server.Clock.Now + m_clockDifference, Milliseconds(now), Milliseconds(Math.Floor(now / Time.FixedStep) * Time.FixedStep));
    }

    private static long Milliseconds(double seconds) => (long)(seconds * 1000);
}
