using System.Diagnostics;
using Corvane.App;
using Corvane.Data.Courses;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Engine;
using Quillon;
using Tarvo.Enums;

namespace Bench;

/// <summary>
/// Six computer drivers race over three laps of every course, without a picture and as fast as they can. Each line tells how many times
/// as fast as in life that was, by the processor's own time (the first ones pay for the compiler), what a frame allocates, and who
/// came when: two runs say the same.
/// </summary>
public static class RaceMeasurement
{
    private const double Frame = 1 / 60.0;
    private const double LongestRace = 400;

    public static void Run()
    {
        Log.ToConsole = false;
        using var host = new GameHost();
        Game.Load(menus: false);
        Rng.Shared.Seed(1);
        foreach (TrackDefinition track in TrackDefinition.GetAll().ToArray())
        {
            GameFlow.Instance!.StartLocalRace(new LocalSetupData
            {
                TrackDefinition = track,
                RaceMode = RaceMode.Team2P,
                CharactersTeamA = [Characters.Zephro, Characters.Flimmo, Characters.Gruntar],
                CharactersTeamB = [Characters.Kestra, Characters.Bulmo, Characters.Lirra],
                IncludeLocalPlayer = false,
            });
            RunWhile(host, () => !Session.IsRunning);
            (TimeSpan processor, long bytes) = (Process.GetCurrentProcess().TotalProcessorTime, GC.GetAllocatedBytesForCurrentThread());
            int frames = RunWhile(host, () => Session.IsRunning);
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            processor = Process.GetCurrentProcess().TotalProcessorTime - processor;
            IEnumerable<string> order = Session.Participants.OrderBy(player => player.FinalTime)
                .Select(player => $"{player.CharacterId} {(player.FinalTime - Session.StartTimeMilliseconds) / 1000.0:0.00}");
            Console.WriteLine($"{track.SceneName,-34} {frames * Frame / processor.TotalSeconds,4:0} x  {bytes / frames,5} bytes  {string.Join("  ", order)}");
            GameFlow.Instance.LeaveRace();
            RunWhile(host, () => GameFlow.Instance.RaceFlowInProgress);
        }
    }

    private static Session Session => SessionManager.CurrentSession!;

    private static int RunWhile(GameHost host, Func<bool> condition)
    {
        int frames = 0;
        for (; condition() && frames * Frame < LongestRace; frames++)
        {
            host.RunFrame(Frame);
        }
        return frames;
    }
}
