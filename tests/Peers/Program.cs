using System.Diagnostics;
using System.Globalization;
using Corvane.App;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Peers;
using Quillon;

// Peers serve SECONDS DELAY JITTER LOSS: runs a race server, writes its address, and ends with the race.
if (args[0] == "serve")
{
    var weather = new Weather(int.Parse(args[2]), int.Parse(args[3]), double.Parse(args[4], CultureInfo.InvariantCulture));
    await using var server = new RaceServer("dunmere_track_Easy_exported", int.Parse(args[1]), weather);
    await server.Start();
    Console.WriteLine(server.Url);
    while (!server.Race.IsOver)
    {
        await Task.Delay(100);
    }
    await Task.Delay(1000);
    return;
}

// Runs the game without a window as one player of a race on a server: Peers URL TOKEN
// Writes where all racers are, ten times a second of the race clock, and ends with the race.
const double frame = 1 / 60.0;
const int interval = 100;
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
Log.ToConsole = false;
Log.Written += (type, text, _) =>
{
    if (type != LogType.Log)
    {
        Console.WriteLine($"problem {text.ReplaceLineEndings(" ")}");
    }
};
using var host = new GameHost();
Game.Load();
SessionManager.Instance!.StartSessionWithMatchMakingToken("race", args[1], args[0], default);
Session session = SessionManager.CurrentSession!;
var clock = Stopwatch.StartNew();
long next = 0;
bool isLoading = false;
for (double time = 0; session.GameState != Session.GameStateType.Finished && time < 60;)
{
    // the race clock of a server does not wait for slow frames
    double elapsed = clock.Elapsed.TotalSeconds - time;
    time += elapsed;
    host.RunFrame(elapsed);
    if (!isLoading && session.GameState == Session.GameStateType.Loading)
    {
        isLoading = true;
        GameFlow.Instance!.StartRace(session.Track!.SceneName);
    }
    if (session.IsRunning && session.FixedServerTimeMilliseconds >= next)
    {
        long now = session.FixedServerTimeMilliseconds;
        next = now - (now % interval) + interval;
        foreach (Character racer in RaceCharactersManager.Instance!.Characters)
        {
            Vector3 place = racer.CurrentPosition;
            Console.WriteLine($"{(racer.IsLocal ? "own" : "seen")} {racer.CharacterSessionIndex} {now} {place.X} {place.Y} {place.Z} {racer.CurrentSpeed}");
        }
    }
    Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, time + frame - clock.Elapsed.TotalSeconds)));
}
Console.WriteLine($"end {session.GameState}");
