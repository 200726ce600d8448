/*
 * Times the frames of practice races and prints one row of figures for each course. Measure
 * alternates short timed stretches with undrawn ones; RunTimed splits each timed frame into its
 * parts and adds one value to each of five lists, from which Tell prints percentiles. Those lists
 * are shared state, so Measure empties them first and later divides its totals by their length.
 * MeasureAllCourses starts and leaves the races itself, whereas Measure alone times whatever the
 * game is at.
 */
using System.Diagnostics;
using Corvane.App;
using Corvane.Data.Courses;
using Corvane.Race.Net;
using Corvane.Screens.Flow;

namespace Pictures;

/// <summary>Tells how long the frames of a race take when they run as they do in a window, but as fast as they can.</summary>
internal sealed class FrameSpeed(GameWindow game)
{
    /// <summary>
    /// A count of frames, not of time: Run(3 * Second) runs 180 frames.
    /// </summary>
    private const int Second = 60;

    /// <summary>How many seconds pass undrawn after each that counts, so that a whole lap is seen.</summary>
    private const int SecondsBetween = 3;

    private readonly List<double> m_all = [];
    private readonly List<double> m_game = [];
    private readonly List<double> m_waits = [];
    private readonly List<double> m_worlds = [];
    private readonly List<double> m_interfaces = [];
    private bool m_hasHead;

    public void MeasureAllCourses(int seconds)
    {
        foreach (TrackDefinition track in TrackDefinition.GetAll().Where(track => track.IncludeInTracksArray))
        {
            PracticeRace.Start(track.SceneName);
            while (SessionManager.CurrentSession is not { IsRunning: true })
            {
                game.Host.RunFrame(Stage.Frame);
            }
            // These 180 frames are not timed, which keeps the first moments of the race out of the
            // figures.
            Run(3 * Second);
            Measure(seconds);
            GameFlow.Instance!.LeaveRace();
            // Leaving a race takes some frames, and the next course is started only when the flow
            // has ended.
            while (GameFlow.Instance.RaceFlowInProgress)
            {
                game.Host.RunFrame(Stage.Frame);
            }
        }
    }

    public void Measure(int seconds)
    {
        foreach (List<double> times in (List<double>[])[m_all, m_game, m_waits, m_worlds, m_interfaces])
        {
            times.Clear();
        }
        (long triangles, int most, long allocated, TimeSpan processor) = (0, 0, 0, default);
        // For seconds = 10 this runs 10 * (2 + 60 + 180) = 2420 frames, of which 600 are timed.
        for (int second = 0; second < seconds; second++)
        {
            Run(2);                                            // what was not drawn for a while is sent to the card again
            // The bytes are those of this thread alone, while the processor time below covers all
            // threads of the process.
            long before = GC.GetAllocatedBytesForCurrentThread();
            TimeSpan used = Environment.CpuUsage.TotalTime;
            for (int frame = 0; frame < Second; frame++)
            {
                RunTimed();
                triangles += game.DrawnTriangles;
                most = Math.Max(most, game.DrawnTriangles);
            }
            processor += Environment.CpuUsage.TotalTime - used;
            allocated += GC.GetAllocatedBytesForCurrentThread() - before;
            game.IsDrawing = false;
            Run(SecondsBetween * Second);
            game.IsDrawing = true;
        }
        // Needs seconds of at least 1: with 0 the lists stay empty and the whole-number division
        // throws.
        Tell(triangles / m_all.Count, most, allocated / m_all.Count, processor.TotalMilliseconds / m_all.Count);
    }

    private void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            game.Host.RunFrame(Stage.Frame);
        }
    }

    private void RunTimed()
    {
        long start = Stopwatch.GetTimestamp();
        game.Host.RunFrame(Stage.Frame);
        double all = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        (TimeSpan wait, TimeSpan world, TimeSpan display) = game.DrawTimes;
        m_all.Add(all);
        // The game's share is what the three draw times leave over: a frame of 10 ms with 2, 3 and
        // 1 ms of them counts 4 ms.
        m_game.Add(all - (wait + world + display).TotalMilliseconds);
        m_waits.Add(wait.TotalMilliseconds);
        m_worlds.Add(world.TotalMilliseconds);
        m_interfaces.Add(display.TotalMilliseconds);
    }

    private void Tell(long triangles, int mostTriangles, long allocated, double processor)
    {
        if (!m_hasHead)
        {
            Console.WriteLine("Milliseconds, medians but for the second column; all cores: processor time of the whole program in a frame; MB: its resident memory, as top shows it");
            Console.WriteLine("course          frame   95 %   game   wait  world  display   all cores   triangles    most   bytes     MB");
            m_hasHead = true;
        }
        string course = SessionManager.CurrentSession?.Track?.SceneName.Split('_')[0] ?? "menus";
        Console.WriteLine($"{course,-14}{Of(m_all, 50),7:F1}{Of(m_all, 95),7:F1}{Of(m_game, 50),7:F1}{Of(m_waits, 50),7:F1}{Of(m_worlds, 50),7:F1}{Of(m_interfaces, 50),9:F1}{processor,12:F1}{triangles,12}{mostTriangles,8}{allocated,8}{Environment.WorkingSet >> 20,7}");
    }

    /// <summary>
    /// Sorts the list in place, so afterwards the five lists no longer match frame by frame. Of 600
    /// times, 50 picks index 300 and 95 picks index 570; percent must stay below 100, and the list
    /// must not be empty.
    /// </summary>
    private static double Of(List<double> times, int percent)
    {
        times.Sort();
        return times[times.Count * percent / 100];
    }
}
