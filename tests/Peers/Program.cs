using System.Diagnostics;
using System.Globalization;
using Corvane.App;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Peers;
using Quillon;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

// Peers URL TOKEN: runs the game without a window as one player of a race on a server, and ends with the race.
// Peers URL host, Peers URL guest: the same, but the two meet in a lobby first.
// Peers URL TOKEN attack, Peers URL TOKEN suffer: the racers of the first game use power-ups on those of the second one.
// Peers GATEKEEPER friend NAME FOLDER: the whole game, in which a friend does what the input says.
Log.ToConsole = false;
using var host = new GameHost();
if (args[1] == "friend")
{
    Log.Written += Tell;
    new Friend(host, args[0], args[2], args[3]).Play();
    return;
}
Game.Load(menus: false);
Log.Written += Tell;                                                        // that a busy machine takes long to load is none of its problems
QXEngineCore.Instance!.AddBreadcrumbHandler(step => Console.WriteLine($"step {step}"));
Entrance.Enter(args[0], args[1]);
var observer = new Observer();
var assault = args.Length > 2 ? new Assault(attacks: args[2] == "attack") : null;
var clock = Stopwatch.StartNew();
bool isLoading = false, wasHeldUp = false;
for (double time = 0; !IsOver(SessionManager.CurrentSession) && time < 240;)
{
    // the race clock of a server does not wait for slow frames
    double elapsed = clock.Elapsed.TotalSeconds - time;
    time += elapsed;
    host.RunFrame(elapsed);
    wasHeldUp |= IsHeldUp(SessionManager.CurrentSession, clock.Elapsed.TotalSeconds - time + elapsed);
    if (!isLoading && SessionManager.CurrentSession is { GameState: Session.GameStateType.Loading } session)
    {
        isLoading = true;
        GameFlow.Instance!.StartRace(session.Track!.SceneName);
    }
    if (assault is null)
    {
        observer.Watch(elapsed);
    }
    else
    {
        assault.Watch();
    }
    Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, time + (1 / 60.0) - clock.Elapsed.TotalSeconds)));
}
if (wasHeldUp)
{
    Console.WriteLine("held up");
}
Console.WriteLine($"order {string.Join(' ', SessionManager.LastRace?.Run.PlayerPositions.Select(place => place.PlayerIndex) ?? [])}");
Console.WriteLine($"end {SessionManager.CurrentSession?.GameState}");

static bool IsOver(Session? session) => session is { GameState: Session.GameStateType.Finished } or { Connection.State: ConnectionBase.ConnectionStateType.Finished };

// Whether this machine has let the game stand still for seconds of its race, or the server, which then answers no ping.
static bool IsHeldUp(Session? session, double seconds) => session is { GameState: >= Session.GameStateType.Synchronizing }
    && (seconds > 3 || session.Connection.Status == ConnectionBase.ConnectionStatus.Unstable);

static void Tell(LogLine line)
{
    if (line.Type != EngineLogType.Log)
    {
        Console.WriteLine($"problem {line.Text.ReplaceLineEndings(" ")}");
    }
}
