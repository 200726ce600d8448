using System.Diagnostics;
using Corvane.App;
using Corvane.Input.Settings;
using Engine;

namespace Pictures;

/// <summary>The game that is looked at, and the time that passes in it.</summary>
internal sealed class Stage : IDisposable
{
    public const double Frame = 1 / 60.0;

    private readonly bool m_isOnline;
    private readonly Stopwatch m_clock = Stopwatch.StartNew();
    private Recording? m_recording;

    public Stage(string folder, StartOptions options)
    {
        (int width, int height) = options.Size;
        Game = new GameWindow(width, height, offscreen: true);
        Folder = folder;
        Album = new Album(folder, width, height, Game.Window.ReadPicture);
        DeviceInput.Connect(Game.Host, width, height);
        m_isOnline = options.IsOnline;
        if (m_isOnline)
        {
            OnlineStart.Begin(options.Fault, options.HasOtherGames, options.Kept ?? PassingFolder.Make());
            if (!options.IsSeenFromTheStart)
            {
                OnlineStart.GoHome(Step);
            }
        }
        else if (options.IsSeenFromTheStart)
        {
            Corvane.App.Game.Start(saves: false);
        }
        else
        {
            Corvane.App.Game.Load(menus: false);
        }
    }

    public GameWindow Game { get; }

    /// <summary>Where all goes that is saved.</summary>
    public string Folder { get; }

    public Album Album { get; }

    public void Step()
    {
        if (m_isOnline)
        {
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, Frame - m_clock.Elapsed.TotalSeconds)));
        }
        double passed = m_isOnline ? m_clock.Elapsed.TotalSeconds : Frame, lived = Math.Min(passed, 0.25);
        m_clock.Restart();
        Game.Host.RunFrame(lived, passed - lived);
    }

    public void Wait(double seconds)
    {
        for (double end = Time.UnscaledNow + seconds; Time.UnscaledNow < end;)
        {
            Step();
        }
    }

    /// <summary>The same without drawing, many times as fast.</summary>
    public void Skip(double seconds)
    {
        Game.IsDrawing = false;
        Wait(seconds);
        Game.IsDrawing = true;
    }

    /// <summary>Records what is heard from now on, until the next recording begins or all is done.</summary>
    public void Record(string name)
    {
        m_recording?.Dispose();
        m_recording = new Recording(Folder, name);
    }

    /// <summary>Runs on until the input ends, undrawn, and hands over each line that comes. Tells when a line is done.</summary>
    public void Listen(Func<string, bool> run)
    {
        Task<string?> next = Task.Run(Console.In.ReadLine);
        for (; !next.IsCompleted || next.Result is not null; Step())
        {
            Game.IsDrawing = next.IsCompleted;
            if (Game.IsDrawing)
            {
                Console.WriteLine(run(next.Result!) ? "done" : "failed");
                next = Task.Run(Console.In.ReadLine);
            }
        }
    }

    public void Dispose()
    {
        m_recording?.Dispose();
        Game.Dispose();
    }
}
