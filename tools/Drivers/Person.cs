using System.Diagnostics;
using Corvane.App;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Engine;
using Tarvo.Enums;

/// <summary>One of several people in a race: plays in real time until the server says that it is over.</summary>
internal static class Person
{
    private const double Frame = 1 / 60.0, Longest = 400;

    /// <summary>Says when it is ready, and is told then which race it belongs to and by what it proves that.</summary>
    public static void Play(string url, DrivingStyle style, string folder)
    {
        Paths.Writable = Directory.CreateDirectory(Path.Combine(folder, $"person{Environment.ProcessId}")).FullName;
        using var host = new GameHost();
        DeviceInput.Connect(host, 1280, 720);
        Log.ToConsole = false;
        Game.Load(menus: false);
        Console.WriteLine("ready");
        string[] ticket = Console.ReadLine()!.Split(' ');
        SessionManager.Instance!.StartSessionWithMatchMakingToken(ticket[0], ticket[1], url, Tiers.Tier0);
        KeyDriver? driver = null;
        bool isLoading = false;
        var clock = Stopwatch.StartNew();
        for (double time = 0; SessionManager.CurrentSession is { GameState: not Session.GameStateType.Finished } session && time < Longest;)
        {
            double elapsed = clock.Elapsed.TotalSeconds - time;             // the race does not wait for slow frames
            time += elapsed;
            host.RunFrame(elapsed);
            if (!isLoading && session.GameState == Session.GameStateType.Loading)
            {
                isLoading = true;
                GameFlow.Instance!.StartRace(session.Track!.SceneName);
            }
            if (session.IsRunning)
            {
                (driver ??= new KeyDriver(style, RaceCharactersManager.Instance!.Player!)).Drive();
            }
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, time + Frame - clock.Elapsed.TotalSeconds)));
        }
    }
}
